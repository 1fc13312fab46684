import { wishlistScreens, wishlistSubjects } from '@/features/stagnant-members';
import { featureStack } from '@/ui/feature-stack';

import { Defaulter_scrn } from './defaulters-screen';
import { UpdateDetailSheet } from './information/information-screen';
import type { DefaulterRow } from './records';

type InformationOf = { member: DefaulterRow };

declare module '@/common/navigation' {
  interface Routes {
    'Defaulter list': undefined;
    defaulter: undefined;
    /** What workers have learnt about a defaulter. */
    defaulterUpdate: InformationOf;
  }
}

export const Defaulter = featureStack(
  { defaulter: Defaulter_scrn, ...wishlistScreens, defaulterUpdate: UpdateDetailSheet },
  {
    ...wishlistSubjects,
    defaulterUpdate: ({ member }: Partial<InformationOf>) => member?.mem_key,
  },
);
