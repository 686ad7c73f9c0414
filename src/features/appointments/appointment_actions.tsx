import { opensBefore } from '../../../contract/appointments';
import { sessionProvider } from '../../core/account/session';
import { serverNow } from '../../core/state/server_clock';
import { usePickLocalized } from '../../core/text/language';
import { useFormat } from '../../core/text/use_format';
import type { Appointment } from './appointments';
import { ConsultationEntrance } from './consultation_entrance';

/** What each side's actions are told of an appointment. */
export interface ActionsProps {
  appointment: Appointment;
  /** Who and when, for questions that cover the card. */
  about: string;
}

/** The way into a confirmed teleconsultation; the backend lets nobody in much earlier than its hour. */
export function AppointmentEntrance({ appointment }: Pick<ActionsProps, 'appointment'>) {
  const { id, status, mode, startsAt, practitionerUserId } = appointment;
  const pickLocalized = usePickLocalized();
  const format = useFormat();
  const iAmDoctor = sessionProvider(({ userId }) => userId === practitionerUserId);
  if (status !== 'confirmed' || mode === 'IN_PERSON') return null;
  const opensAt = new Date(startsAt.getTime() - opensBefore * 60_000);
  const moment = format.moment(opensAt);
  return (
    <ConsultationEntrance
      appointmentId={id}
      iAmDoctor={iAmDoctor}
      hint={
        opensAt > serverNow() &&
        (iAmDoctor
          ? pickLocalized(`À démarrer à partir de : ${moment}`, `Can be started from: ${moment}`)
          : pickLocalized(`À rejoindre à partir de : ${moment}`, `Can be joined from: ${moment}`))
      }
    />
  );
}
