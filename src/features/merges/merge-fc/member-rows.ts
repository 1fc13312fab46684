import type { CardRow } from '@/shared-views/cards/record-card';

import type { fetchMergeable } from '../queries';
import { philName } from '../records';

export type Mergeable = Awaited<ReturnType<typeof fetchMergeable>>;

/** The lines about a member, for his card and for the top of the merge request. */
export function memberRows(member: Mergeable['member'], place: 'card' | 'request'): CardRow[] {
  const updated = place === 'request' ? 'Updated ' : '';
  return [
    { label: 'SL. No', value: member.mem_key, copy: 'copied' },
    { label: 'Full Name', value: member.mem_full_name, title: true },
    { label: 'Guardian Name', value: member.mem_guardian_name },
    { label: 'Ritwick Name', value: member.mem_ritwiki_name },
    { label: 'Updated By', value: member.updated_by_fw, when: place === 'card' },
    { label: `${updated}Family Code`, value: member.mem_family_code },
    { label: `${updated}Philanthropy Name`, value: philName(member) },
  ];
}
