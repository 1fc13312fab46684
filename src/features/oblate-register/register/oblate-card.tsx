import { memo } from 'react';

import { dialCall } from '@/common/device';
import { navigate } from '@/common/navigation';
import { joinNames } from '@/common/text';
import { useMayUpdate } from '@/features/member-update';
import { RecordCard } from '@/shared-views/cards/record-card';
import { recordStatus } from '@/shared-views/members/record-status';
import { useStatusText } from '@/shared-views/members/use-status-text';

import { memberStatuses, recordStatuses, type OblateRegisterRecord } from './records';

const statusNames = Object.fromEntries(
  Object.entries(memberStatuses).map(([name, code]) => [code, name]),
);

export const OblateCard = memo(function AssignedRenderData({
  item,
}: {
  item: OblateRegisterRecord;
}) {
  const statusText = useStatusText();
  const mayUpdate = useMayUpdate();
  const { mk, rs, ub, mob, mst } = item;
  const status = rs === 'KXNF Added' ? rs : statusText(rs);
  return (
    <RecordCard
      rows={[
        { label: 'SL. No', value: mk, copy: 'Copied to clipboard!', empty: '---' },
        { label: 'Status', ...recordStatus(status, ub) },
        { label: 'Name', value: joinNames(item.fn, item.ln), title: true },
        { label: 'Guardian Name', value: joinNames(item.gfn, item.gln) },
        { label: 'Ritwik Name', value: item.rn },
        { label: 'Contact', value: mob, onPress: () => dialCall(mob), empty: '---' },
        { label: 'Date of initation', value: item.md },
        { label: 'Address', value: item.add },
        { label: 'District', value: item.dn, empty: '---' },
        { label: 'State', value: item.st, empty: '---' },
        { label: 'Pincode', value: item.pn, empty: '---' },
        { label: 'Member Status', value: statusNames[mst ?? ''], empty: '---' },
      ]}
      actions={[
        {
          title: 'Update',
          onPress: () => navigate('ReSubmit', { upDateKey: mk }),
          when: mayUpdate && String(rs) === recordStatuses['FW pending'],
        },
      ]}
    />
  );
});
