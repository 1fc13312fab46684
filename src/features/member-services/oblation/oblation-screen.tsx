import { useRefreshOnFocus } from '@/api/use-refresh-on-focus';
import { copyToClipboard } from '@/common/device';
import { navigate } from '@/common/navigation';
import { withoutZeros } from '@/common/numbers';
import { showToast } from '@/common/toast';
import { useKeepMounted } from '@/common/use-keep-mounted';
import { SerialChip } from '@/shared-views/cards/card-rows';
import { RecordCard } from '@/shared-views/cards/record-card';
import { FamilyCheck, useFamilyCheck } from '@/shared-views/family/family-check';
import { HeaderComponent } from '@/ui/headers';
import { PrimaryView } from '@/ui/screen';

import { fetchFamilyPapers, useRefetchFamily } from './queries';
import { owesAnything, renewed, type MemberPhlRecord } from './records';
import { usePaperSheet } from './use-paper-sheet';

/** Which tax papers the members of a family still owe for its oblations. */
export function OblationDevotion() {
  const check = useFamilyCheck(fetchFamilyPapers);
  // "Search" leads to another page. Without this the screen would unmount, and lose the family.
  useKeepMounted(check.code !== '', false);
  const update = (read: MemberPhlRecord[]) => check.change((members) => renewed(members, read));
  const readAgain = useRefetchFamily(check.code, update);
  const renew = () => check.family && readAgain();
  useRefreshOnFocus(renew);
  const { open, isBusy, sheet } = usePaperSheet(check.code, update, renew);
  return (
    <PrimaryView>
      <HeaderComponent title="Oblation devotion" />
      <FamilyCheck
        check={check}
        renderMember={(member) => (
          <MemberCard
            key={member.memberCode}
            member={member}
            busy={isBusy(member.memberCode)}
            onAction={() => open(member)}
          />
        )}
      >
        {sheet}
      </FamilyCheck>
    </PrimaryView>
  );
}

async function copy(serial: string) {
  if (await copyToClipboard(serial)) showToast('copied', 'success', 'center');
}

type CardProps = { member: MemberPhlRecord; busy: boolean; onAction: () => void };

function MemberCard({ member, busy, onAction }: CardProps) {
  const { fullName, kxSlNo, ritwikFulName } = withoutZeros(member);
  const owes = owesAnything(member);
  return (
    <RecordCard
      empty="--"
      rows={[
        { label: 'Member Name', value: fullName, title: true },
        {
          label: 'SL.NO',
          value: kxSlNo ? <SerialChip serial={kxSlNo} onPress={() => copy(kxSlNo)} /> : 'Search',
          onPress: kxSlNo ? undefined : () => navigate('Master search', { memName: fullName }),
        },
        { label: 'Ritwik Name', value: ritwikFulName },
      ]}
      actions={[
        { title: owes ? 'Action' : 'Not required', disabled: !owes, busy, onPress: onAction },
      ]}
    />
  );
}
