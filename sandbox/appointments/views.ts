import type { AppointmentTables } from '../../contract/appointments';
import type { Views } from '../engine/implementation';
import { withName } from '../permissions/represented';
import { endUnansweredRequests } from './immediate';

export const appointmentViews: Views<AppointmentTables> = {
  appointments(caller, tables, world) {
    endUnansweredRequests(world);
    return tables.appointments
      .where(
        ({ patientId, practitionerUserId }) =>
          practitionerUserId === caller.userId || caller.actsFor(patientId),
      )
      .map(({ id, patientId, practitionerUserId, mode, status, startsAt, reason, immediate }) => ({
        id,
        patient_id: patientId,
        practitioner_user_id: practitionerUserId,
        mode,
        status,
        starts_at: startsAt,
        // Whoever doesn't follow the patient yet knows her name from nowhere else, until a teleconsultation is agreed on.
        reason:
          practitionerUserId === caller.userId &&
          !caller.caresFor(patientId) &&
          (status !== 'confirmed' || mode === 'IN_PERSON')
            ? withName(tables, patientId, reason ?? '')
            : reason,
        immediate,
      }));
  },
};
