import { RecordCard, type CardAction } from '@/shared-views/cards/record-card';

import type { PhilRecord } from './records';

/** Each list's own words for the same things. */
const wordings = {
  names: { contact: 'Contact', worker: 'AssignedTo', copied: 'Text copied!' },
  details: { contact: 'Contact ', worker: 'Transfered by', copied: 'Copied' },
  wishlist: { contact: 'Contact ', worker: 'Transfered by', copied: 'Operation was successful!' },
};

const DASHES = '---';

type Props = {
  record: PhilRecord;
  list: keyof typeof wordings;
  /** Opens the family. Without it, the family code is plain text. */
  onFamily?: (familyCode: string) => void;
  actions?: CardAction[];
};

export function DataRender({ record, list, onFamily, actions }: Props) {
  const { mNm, serialNo, fc, rNm, addr, pin, contact, assignedFwId } = record;
  const words = wordings[list];
  const unknown = list === 'names' ? DASHES : '';
  return (
    <RecordCard
      empty={DASHES}
      rows={[
        { label: 'Name', value: mNm, empty: unknown, title: true },
        { label: 'SL. No', value: serialNo, copy: words.copied },
        {
          label: 'Family Code',
          value: fc,
          empty: '',
          onPress: fc && onFamily ? () => onFamily(fc) : undefined,
        },
        { label: 'Ritwik', value: rNm, empty: list === 'wishlist' ? '' : DASHES },
        { label: 'Address', value: addr, empty: unknown },
        { label: 'PIN', value: pin, when: list === 'names' },
        { label: words.contact, value: contact },
        { label: words.worker, value: assignedFwId },
      ]}
      actions={actions}
    />
  );
}
