import type { CardRow } from '../cards/record-card';
import type { MemberSearchResult } from './records';
import { useStatusText } from './use-status-text';

/** Gives the lines for a member found by serial number. `copied` is the message after a copy. */
export function useFoundMemberRows(copied: string) {
  const statusText = useStatusText();
  return (member: MemberSearchResult): CardRow[] => [
    { label: 'SL.NO', value: member.memberKey, copy: copied },
    { label: 'Devotee Name', value: member.fullName, title: true },
    { label: 'Guardian name', value: member.guardianName },
    { label: 'Address', value: member.permanentAddressLine1 || member.addressPermanent },
    { label: 'Initiation date', value: member.memberShipDate },
    { label: 'Status', value: member.statusDesc || statusText(member.recordStatus) },
  ];
}
