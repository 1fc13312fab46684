import { AddressPair } from '@/shared-views/address/address-pair';
import type { StepProps } from '@/ui/forms/step-form';

import { isActive, permanent, present, type UpdateForm } from './records';

/** Where the member is registered, and where the member lives now. */
export const AddressScreen = ({ form }: StepProps<UpdateForm>) => (
  <AddressPair
    form={form}
    permanent={permanent}
    present={present}
    required={isActive(form.state.data)}
    fillsGaps
    texts={{ permanent: { stateFirst: 'Select present state first' } }}
  />
);
