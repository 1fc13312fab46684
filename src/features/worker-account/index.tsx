import { DMMono_500Medium } from '@expo-google-fonts/dm-mono/500Medium';
import { useFonts } from 'expo-font';

import { featureStack } from '@/ui/feature-stack';

import { RitwikiAcc } from './account-screen';
import { AccountContext, accountOf } from './accounts';
import { PrevRequest } from './requests-screen';

declare module '@/common/navigation' {
  interface Routes {
    ritwiki_account: undefined;
    prvrt_account: undefined;
    ritwikiAcc: undefined;
    /** All withdrawals that the worker has asked for. */
    prevDetails: undefined;
  }
}

const AccountStack = featureStack({ ritwikiAcc: RitwikiAcc, prevDetails: PrevRequest });

/** The screens of both accounts. The route of the side menu tells which account they show. */
export function RitwikiAccount({ route }: { route?: { name: string } }) {
  useFonts({ 'DMMono-Medium': DMMono_500Medium });
  return (
    <AccountContext value={accountOf(route?.name)}>
      <AccountStack route={route} />
    </AccountContext>
  );
}
