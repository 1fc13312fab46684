export type Id = string | number;
type IdOf<Row> = ((row: Row) => Id | undefined) | undefined;

/**
 * What was done to the rows of a list on the phone. An answer that was asked for earlier knows
 * nothing of it: a member just marked as reached must not come back with it.
 */
export class RowChanges<Row> {
  private count = 0;
  /** The changed row, or null for one taken out. */
  private latest = new Map<Id, { at: number; row: Row | null }>();

  now = () => this.count;

  /** Also of rows that have yet to come: a page on its way may still hold them. */
  takeOut(ids: Id[]) {
    this.count += 1;
    for (const id of ids) this.latest.set(id, { at: this.count, row: null });
  }

  /** Notes what an edit has made of the rows, and tells how many it took out or changed. */
  note(before: Row[], after: Row[], idOf: IdOf<Row>): number {
    const at = (this.count += 1);
    const left = new Map(after.map((row) => [idOf?.(row), row]));
    const kept = new Set(after);
    const edited = before.filter((row) => !kept.has(row));
    for (const row of edited) {
      const id = idOf?.(row);
      if (id !== undefined) this.latest.set(id, { at, row: left.get(id) ?? null });
    }
    return edited.length;
  }

  /** How many of these rows were changed after they had been asked for. */
  editedIn(rows: Row[], since: number, idOf: IdOf<Row>): number {
    const atOf = (row: Row) => this.latest.get(idOf?.(row) as Id)?.at ?? 0;
    return rows.filter((row) => atOf(row) > since).length;
  }

  /** Rows as they are now: one for each id, where it first stood and as it was last told. */
  applyTo(rows: Row[], since: number, idOf: IdOf<Row>): Row[] {
    const known = new Map<unknown, Row>();
    for (const row of rows) {
      const id = idOf?.(row);
      const changed = id === undefined ? undefined : this.latest.get(id);
      const newest = changed && changed.at > since ? changed.row : row;
      if (newest) known.set(id ?? row, newest);
    }
    return [...known.values()];
  }
}
