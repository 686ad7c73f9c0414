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

/** Somebody gets an earlier record back: what she has told meanwhile moves into it, and where she lives now. */
export function returnRecord(tables: Tables, userId: string, patientId: string): void {
  const { patients } = tables;
  const meanwhile = patients.find((patient) => patient.userId === userId && patient.id !== patientId);
  if (meanwhile) {
    moveEntries(tables, meanwhile.id, patientId);
    const { zoneCode, addressLine, addressDetail, emergencyContact } = meanwhile;
    patients.update(patientId, {
      // Whoever has moved has left the old flat as well.
      ...(addressLine && { addressLine, addressDetail }),
      ...(zoneCode && { zoneCode }),
      ...(emergencyContact && { emergencyContact }),
    });
    patients.update(meanwhile.id, { userId: null });
  }
  patients.update(patientId, { userId });
}
