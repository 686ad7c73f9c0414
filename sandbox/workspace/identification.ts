import type { Decision } from '../engine/implementation';
import { Refusal } from '../engine/refusal';
import { moveEntries } from '../profile/joined_records';
import { birthdayOf } from '../profile/unidentified_record';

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
      moveEntries(world.tables, openedId, own.id);
      world.tables.patients.remove(openedId);
      world.notifySideOf(own.id, { category: 'HOSPITAL_ADMISSION', titleKey: 'notifHospitalAdmission' });
    },
  },
};
