import { randomUUID } from 'node:crypto';
import { Refusal } from './refusal';
import { isIdentifier, mustBeIdentifier } from './rest/identifiers';

interface AnyRow {
  id: string;
}
type NewRow<Row extends AnyRow> = Omit<Row, 'id'> & { id?: string };

let undoSteps: (() => void)[] | null = null;
let lastingSteps: (() => void)[] = [];

/** Runs work that changes tables. When it fails, nothing of it remains. */
export function atomically<Result>(work: () => Result): Result {
  if (undoSteps) return work();
  const steps: (() => void)[] = [];
  const lasting: (() => void)[] = [];
  undoSteps = steps;
  lastingSteps = lasting;
  try {
    return work();
  } catch (failure) {
    for (const undo of steps.reverse()) undo();
    undoSteps = null;
    for (const write of lasting) write();
    throw failure;
  } finally {
    undoSteps = null;
  }
}

/** For what a refused request leaves behind, such as its line in a log: written once everything else is undone. */
export function whenRefused(write: () => void): void {
  lastingSteps.push(write);
}

/** Rows in the order in which they were added. A row is never changed in place, only replaced by `update`. */
export class Table<Row extends AnyRow> {
  onChange: () => void = () => {};
  private readonly rows = new Map<string, Readonly<Row>>();

  insert(row: NewRow<Row>): Readonly<Row> {
    const added = { ...row, id: row.id ?? randomUUID() } as unknown as Row;
    if (this.rows.has(added.id)) throw new Error(`There is already a row ${added.id}`);
    this.put(added.id, added);
    return added;
  }

  get(id: string | null | undefined): Readonly<Row> | undefined {
    if (!id) return undefined;
    const row = this.rows.get(id);
    if (!row && this.isNamedByIdentifiers()) mustBeIdentifier(id);
    return row;
  }

  /** For an id that came from outside: whoever names a row that isn't there learns no more than that. */
  mustGet(id: string): Readonly<Row> {
    const row = this.get(id);
    if (!row) throw new Refusal('FORBIDDEN');
    return row;
  }

  find(matches: (row: Readonly<Row>) => boolean): Readonly<Row> | undefined {
    for (const row of this.rows.values()) if (matches(row)) return row;
    return undefined;
  }

  where(matches: (row: Readonly<Row>) => boolean): Readonly<Row>[] {
    return this.all().filter(matches);
  }

  all(): Readonly<Row>[] {
    return [...this.rows.values()];
  }

  update(id: string, changes: Partial<Omit<Row, 'id'>>): Readonly<Row> {
    const before = this.rows.get(id);
    if (!before) throw new Error(`There is no row ${id}`);
    const after = { ...before, ...changes };
    this.put(id, after);
    return after;
  }

  remove(id: string): void {
    this.put(id, undefined);
  }

  /** Takes in rows as `all` gave them out in an earlier run. */
  restore(rows: unknown[]): void {
    for (const row of rows as Row[]) this.rows.set(row.id, row);
  }

  /** Some tables are named by codes of their own. */
  private isNamedByIdentifiers(): boolean {
    const [first] = this.rows.keys();
    return first !== undefined && isIdentifier(first);
  }

  private put(id: string, row: Readonly<Row> | undefined): void {
    const before = this.rows.get(id);
    const set = (value: Readonly<Row> | undefined) => {
      if (value) this.rows.set(id, value);
      else this.rows.delete(id);
    };
    undoSteps?.push(() => set(before));
    set(row);
    this.onChange();
  }
}
