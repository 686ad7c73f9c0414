import type { Table } from '../engine/table';
import type { Tables } from '../tables';

type PatientTable = Table<{ id: string; patientId?: string | null }>;

/** Whatever was written down in one record stands in the other from now on, where an allergy still warns somebody. */
export function moveEntries(tables: Tables, from: string, to: string): void {
  for (const table of Object.values(tables) as unknown as PatientTable[]) {
    for (const { id } of table.where(({ patientId }) => patientId === from))
      table.update(id, { patientId: to });
  }
}
