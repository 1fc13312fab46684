import { replaceEqualDeep } from '@tanstack/react-query';

export type Id = string | number;
type IdOf<Row> = ((row: Row) => Id | undefined) | undefined;

/** Identifies a row across pages: by its id, or by its content if the id is missing or empty. */
export const keyOf = <Row>(row: Row, idOf: IdOf<Row>) =>
  idOf ? idOf(row) || JSON.stringify(row) : row;

/**
 * The local edits of a list's rows, kept so that a stale response can't undo them: a page that was
 * requested before a member was marked as reached still holds his old state.
 */
export class RowChanges<Row> {
  /** Counts edits and requests together, to tell which came first. */
  private count = 0;
  /** By row id: the number of the last edit, and the edited row, or null for a removed one. */
  private latest = new Map<Id, { at: number; row: Row | null }>();

  /** Returns the number of a request that begins now. */
  begin = () => (this.count += 1);

  /** Works for rows that aren't loaded yet, too: a page in flight may still hold them. */
  takeOut(ids: Id[]) {
    this.count += 1;
    for (const id of ids) this.latest.set(id, { at: this.count, row: null });
  }

  /** Records an edit. Returns how many rows it changed or removed. */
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

  /** How many of these rows were edited while their request was in flight. */
  editedIn(rows: Row[], since: number, idOf: IdOf<Row>): number {
    const atOf = (row: Row) => this.latest.get(idOf?.(row) as Id)?.at ?? 0;
    return rows.filter((row) => atOf(row) > since).length;
  }

  /**
   * Deduplicates rows by id and reapplies the edits made after `since`, when the rows were
   * requested. A duplicate keeps the first position and takes the latest data. A row that hasn't
   * changed stays the same object, so that its card doesn't re-render.
   */
  applyTo(rows: Row[], since: number, idOf: IdOf<Row>): Row[] {
    const known = new Map<unknown, Row>();
    for (const row of rows) {
      const key = keyOf(row, idOf);
      const changed = this.latest.get(key as Id);
      const newest = changed && changed.at > since ? changed.row : row;
      if (newest) known.set(key, replaceEqualDeep(known.get(key), newest));
    }
    return [...known.values()];
  }
}
