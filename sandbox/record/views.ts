import type { RecordTables } from '../../contract/record/record';
import type { Caller } from '../engine/caller';
import type { Inserts, Views } from '../engine/implementation';
import { Refusal } from '../engine/refusal';
import { isIdentityVerified } from '../permissions/verified_identity';

export const recordViews: Views<RecordTables> = {
  allergies: (caller, tables) =>
    tables.allergies
      .where(({ patientId, status }) => {
        const mayRead = caller.actsFor(patientId) || caller.caresFor(patientId) || caller.helps(patientId);
        return mayRead && status === 'ACTIVE';
      })
      .map(({ patientId, substance, category, reaction }) => ({
        patient_id: patientId,
        substance,
        category,
        reaction,
      })),
  hospitalizations: (caller, tables) =>
    tables.hospitalStays
      .where(({ patientId }) => caller.actsFor(patientId))
      .map((stay) => ({
        patient_id: stay.patientId,
        facility_name: stay.facilityName,
        reason: stay.reason,
        admitted_at: stay.admittedAt,
        discharged_at: stay.dischargedAt,
      })),
  medical_history: (caller, tables) =>
    tables.medicalHistory
      .where(({ patientId }) => caller.actsFor(patientId))
      .map(({ patientId, category, description, startDate }) => ({
        patient_id: patientId,
        category,
        description,
        start_date: startDate,
      })),
};

const required = (text: string | null | undefined): string => {
  if (!text?.trim()) throw new Refusal('INVALID_PROFILE');
  return text;
};

/** What a patient says of herself; nobody has confirmed it. Others write it down where they may. */
function reported(caller: Caller, patientId: string | undefined, createdAt: string, isAsked = false) {
  const id = required(patientId);
  if (!isAsked) caller.mustActFor(id);
  return {
    patientId: id,
    source: 'PATIENT_REPORTED',
    status: 'ACTIVE',
    enteredByUserId: caller.userId,
    createdAt,
  } as const;
}

export const recordInserts: Inserts<RecordTables> = {
  allergies(row, caller, tables, { clock }) {
    const patientId = required(row.patient_id);
    // Whoever treats somebody whose identity isn't verified asks her.
    const isAsked = caller.caresFor(patientId) && !isIdentityVerified(tables, patientId);
    tables.allergies.insert({
      ...reported(caller, patientId, clock.now(), isAsked),
      substance: required(row.substance),
      category: row.category ?? 'OTHER',
      reaction: row.reaction ?? null,
      verification: null,
    });
  },
  hospitalizations(row, caller, tables, { clock }) {
    tables.hospitalStays.insert({
      ...reported(caller, row.patient_id, clock.now()),
      facilityName: required(row.facility_name),
      reason: required(row.reason),
      admittedAt: required(row.admitted_at),
      dischargedAt: row.discharged_at ?? null,
    });
  },
  medical_history(row, caller, tables, { clock }) {
    tables.medicalHistory.insert({
      ...reported(caller, row.patient_id, clock.now()),
      category: row.category ?? 'OTHER',
      description: required(row.description),
      startDate: row.start_date ?? null,
    });
  },
};
