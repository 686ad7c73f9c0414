import type { Decision } from '../engine/implementation';
import { Refusal } from '../engine/refusal';
import { newbornsOf } from '../permissions/care_of_stays';
import { moveEntries } from '../profile/joined_records';
import { linkToMother } from '../profile/parent';
import { birthdayOf } from '../profile/unidentified_record';
import type { Tables } from '../tables';

/** What was seen of her at the hospital belongs to the pregnancy that was followed before. */
function joinPregnancies(tables: Tables, patientId: string): void {
  const ofHer = tables.pregnancies.where((each) => each.patientId === patientId);
  const known = ofHer.find(({ status }) => status === 'ONGOING');
  const opened = ofHer.find(({ openedAt }) => known && openedAt > known.openedAt);
  if (!known || !opened) return;
  moveEntries(tables, opened.id, known.id);
  tables.pregnancies.update(known.id, { status: opened.status });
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
      const { tables, clock } = world;
      const { fullName: openedAs } = tables.patients.mustGet(openedId);
      // Whom she has had there is called after her, and hers to care for.
      for (const childId of newbornsOf(tables, openedId)) {
        const { fullName } = tables.patients.mustGet(childId);
        tables.patients.update(childId, { fullName: fullName.replace(openedAs, own.fullName) });
        if (own.userId) linkToMother(tables, own.userId, childId, clock.now());
      }
      moveEntries(tables, openedId, own.id);
      joinPregnancies(tables, own.id);
      world.notifySideOf(own.id, { category: 'HOSPITAL_ADMISSION', titleKey: 'notifHospitalAdmission' });
    },
  },
};
