import { formatDate } from '@/common/dates';
import { joinNames } from '@/common/text';
import { CardRows } from '@/shared-views/cards/card-rows';
import { Dialog } from '@/ui/layers/dialog';

import type { TraceDetails } from './records';

type Props = { details?: TraceDetails; open: boolean; onClose: () => void };

/** Who uploaded a slip, and when. */
export function TraceDialog({ details = {}, open, onClose }: Props) {
  const { firstName, middleName, lastName, email, updatedAt, contactNo } = details;
  return (
    <Dialog open={open} onClose={onClose} title="Trace Details">
      <CardRows
        empty="---"
        rows={[
          { label: 'Name', value: joinNames(firstName, middleName, lastName) },
          { label: 'Email', value: email },
          { label: 'Updated Date', value: formatDate(updatedAt) },
          { label: 'Contact No.', value: contactNo },
          { label: 'Comment', value: details.comment },
          { label: 'Uploaded File Name', value: details.refDocPath },
        ]}
      />
    </Dialog>
  );
}
