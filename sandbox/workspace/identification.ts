import type { Decision } from '../engine/implementation';
import { Refusal } from '../engine/refusal';
import type { Table } from '../engine/table';
import { birthdayOf } from '../profile/unidentified_record';
import type { Tables } from '../tables';

type PatientTable = Table<{ id: string; patientId?: string | null }>;

/** Whatever was written down for somebody whom nobody knew stands in her own record from now on. */
function joinRecords(tables: Tables, openedId: string, ownId: string): void {
  for (const table of Object.values(tables) as unknown as PatientTable[]) {
    for (const { id } of table.where(({ patientId }) => patientId === openedId)) {
      table.update(id, { patientId: ownId });
    }
  }
  tables.patients.remove(openedId);
}

export const identificationDecisions: Record<string, Decision> = {
  identify_patient: {
    title: 'Join the record that a hospital opened for somebody with the one that she has already',
    subjects: ({ patients }) =>
      patients
        .where((patient) => birthdayOf(patient) === null)
        .map(({ id, fullName, recordNumber }) => ({ id, label: `${fullName}, ${recordNumber}` })),
    fields: { record_number: 'The number of her own record' },
    decide(openedId, world, { record_number: number }) {
      const own = world.tables.patients.find(({ recordNumber }) => recordNumber === number?.trim());
      if (!own || own.id === openedId) throw new Refusal('FIELDS_MISSING');
      joinRecords(world.tables, openedId, own.id);
      world.notifySideOf(own.id, { category: 'HOSPITAL_ADMISSION', titleKey: 'notifHospitalAdmission' });
    },
  },
};
