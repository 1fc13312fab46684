import { useLookup } from '@/api/use-lookup';
import { joinNames } from '@/common/text';
import { useSession } from '@/session/context';
import { Section } from '@/shared-views/cards/record-card';
import { PrimaryButton } from '@/ui/buttons';
import { Sheet, SheetScroll } from '@/ui/layers/sheet';
import { useModalState } from '@/ui/layers/use-modal-state';
import { useQuestion } from '@/ui/layers/use-question';

import { fetchDetails, resetVerification } from './queries';
import type { ManagedUser, UserDetailsRecord } from './records';

/** A user's personal data: `show` loads and opens them. */
export function useUserDetails({ id }: ManagedUser) {
  const { loadGlobalStateAndDistrict } = useSession();
  const { hasAllStates } = loadGlobalStateAndDistrict('Manage User', 0);
  const { subject: record, open, show, close } = useModalState<UserDetailsRecord>();
  const { run, busy } = useLookup(fetchDetails, show);
  const reset = useQuestion({
    wording: (_id: ManagedUser['id']) => ({
      title: 'Are you sure you want to reset this user’s verification?',
      confirmTitle: 'Yes, reset',
    }),
    write: resetVerification,
    onDone: close,
  });
  const isVerified = Boolean(record?.familyCode || record?.contact_number2);

  const sheet = (
    <Sheet
      open={open}
      onClose={close}
      title="User details"
      height="70%"
      footer={
        hasAllStates && (
          <PrimaryButton
            title={isVerified ? 'Reset' : 'Reseted'}
            disabled={!isVerified}
            onPress={() => reset.ask(id)}
          />
        )
      }
    >
      <SheetScroll>
        <UserDetailsCard item={record} />
      </SheetScroll>
    </Sheet>
  );
  const layers = (
    <>
      {sheet}
      {reset.question}
    </>
  );
  return { show: () => run(id), busy, layers };
}

const UserDetailsCard = ({ item }: { item?: UserDetailsRecord }) => (
  <Section
    title="Personal details"
    empty="---"
    rows={[
      {
        label: 'Philanthrophy Name',
        value: item?.phl_mem_name && joinNames(item.phl_mem_name, item.phl_mem_surname),
      },
      { label: 'Email', value: item?.verifiedEmailId },
      { label: 'Family code', value: item?.familyCode },
      { label: 'State', value: item?.state_name },
      { label: 'District', value: item?.district_name },
      { label: 'PIN code', value: item?.pincode },
      { label: 'Address', value: item?.address },
      { label: 'Contact', value: item?.contact_number2 },
    ]}
  />
);
