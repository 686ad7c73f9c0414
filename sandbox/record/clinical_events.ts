import type { World } from '../engine/world';
import type { ClinicalEvent } from './tables';

type Written = Pick<ClinicalEvent, 'patientId' | 'type' | 'label'> &
  Partial<Pick<ClinicalEvent, 'occurredAt'>> & {
    /** Whoever has seen or decided it; nobody here for what was done elsewhere. */
    userId: string | null;
  };

/** Writes into the record what has been done or found, for the patient and for the next professional. */
export function writeEvent(
  { tables, clock }: World,
  { userId, occurredAt = clock.now(), ...event }: Written,
): void {
  tables.clinicalEvents.insert({
    ...event,
    occurredAt,
    source: 'CLINICIAN',
    status: 'ACTIVE',
    enteredByUserId: userId,
    createdAt: clock.now(),
  });
}
