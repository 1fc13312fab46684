import { memo } from 'react';

import { URLS } from '@/api/urls';
import { dialCall } from '@/common/device';
import { navigate } from '@/common/navigation';
import { joinNames } from '@/common/text';
import { useMayUpdate } from '@/features/member-update';
import { RecordCard, type CardRow } from '@/shared-views/cards/record-card';
import { useFamilySheet } from '@/shared-views/family/use-family-sheet';

import type { HistoryProps } from '../history-props';
import { EntryHistory } from './entry-history';
import type { OblateEntry } from './records';

const urls = { counts: URLS.getOblateHistoryCount, entries: URLS.getOblateHistory };

/** The new initiates whom the worker has entered. */
export function OblateHistory({ status }: HistoryProps) {
  const family = useFamilySheet();
  return (
    <>
      <EntryHistory<OblateEntry>
        urls={urls}
        status={status}
        typeOf={(counter) => counter.toUpperCase()}
        renderItem={({ item }) => <OblateCard entry={item} onFamily={family.show} />}
      />
      {family.sheet}
    </>
  );
}

const PENDING = 'PENDING';

const statuses: Record<string, Pick<CardRow, 'value' | 'mark'>> = {
  [PENDING]: { value: 'Pending', mark: 'alert' },
  COMPLETED: { value: 'Completed', mark: 'check' },
};

type CardProps = { entry: OblateEntry; onFamily: (familyCode: string | number) => void };

const OblateCard = memo(function OblateCard({ entry, onFamily }: CardProps) {
  const { sn, sts, mob, familyCode } = entry;
  const mayUpdate = useMayUpdate();
  const status = statuses[sts ?? ''] ?? { value: 'Unknown', mark: 'alert' };
  return (
    <RecordCard
      empty="---"
      rows={[
        { label: 'SL. No', value: sn, copy: 'Copied' },
        { label: 'Name', value: joinNames(entry.fn, entry.ln), title: true },
        { label: 'Guardian Name', value: joinNames(entry.gfn, entry.gln) },
        { label: 'Contact', value: mob, onPress: () => dialCall(mob) },
        {
          label: 'Family code',
          value: familyCode,
          onPress: () => onFamily(familyCode!),
          when: Boolean(familyCode),
        },
        { label: 'Date of initation', value: entry.initdt },
        { label: 'Address', value: entry.prsadrs },
        { label: 'Mode', value: entry.mode },
        { label: 'Member Status', ...status },
      ]}
      actions={[
        sts === PENDING
          ? { title: 'Upload Image', onPress: () => navigate('draftOblate', { draftId: entry }) }
          : {
              title: 'Update',
              onPress: () => navigate('ReSubmit', { upDateKey: sn }),
              when: mayUpdate,
            },
      ]}
    />
  );
});
