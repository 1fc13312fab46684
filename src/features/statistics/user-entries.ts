type ReportUser = {
  userId: unknown;
  userName?: string | null;
  emailId?: string | null;
  visitorContactNo?: string | null;
};

/** What one user did, entry by entry. */
export type UserEntries<Entry> = ReportUser & { entries: Entry[] };

export const isUserEntries = <Row extends object, Entry>(
  row: Row | UserEntries<Entry>,
): row is UserEntries<Entry> => 'entries' in row;

/** One record for each user, in order of first appearance. Rows of areas stay as they are. */
export function groupReportByUser<Row extends object, Entry>(
  rows: Row[],
  userOf: (row: Row) => ReportUser,
  entryOf: (row: Row) => Entry,
): Row[] | UserEntries<Entry>[] {
  const users = new Map<unknown, UserEntries<Entry>>();
  for (const row of rows) {
    const user = userOf(row);
    if (user.userId === null || user.userId === undefined) continue;
    const known = users.get(user.userId) ?? { ...user, entries: [] };
    known.entries.push(entryOf(row));
    users.set(user.userId, known);
  }
  return users.size ? [...users.values()] : rows;
}
