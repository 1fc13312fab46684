import { AddressBlock } from '@/shared-views/address/address-block';
import { AddressHeading, AddressPair } from '@/shared-views/address/address-pair';
import { pickAddress, toFormFields } from '@/shared-views/address/records';
import type { StepProps } from '@/ui/forms/step-form';

import type { KXNFForm } from '../records';
import { initiationAddress, permanent, present } from './rules';

const options = { required: true, placesFirst: true, invalidCharacters: 'refused' } as const;

/** Where the member lived when he was initiated, and his permanent and present addresses. */
export const AddressScreen = ({ form }: StepProps<KXNFForm>) => (
  <>
    <AddressHeading>Dikshya Time Address Details* :</AddressHeading>
    <AddressBlock
      {...options}
      kind="Dikshya Time"
      address={pickAddress(form.state.data, initiationAddress)}
      errors={pickAddress(form.state.errors, initiationAddress)}
      onChange={(changes) => form.setFields(toFormFields(initiationAddress, changes))}
      texts={{ line: 'Complete Address', typeLandmark: 'Enter Landmark' }}
    />
    <AddressPair {...options} form={form} permanent={permanent} present={present} />
  </>
);
