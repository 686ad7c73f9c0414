import IcRoundBolt from '~icons/ic/round-bolt';
import { sessionProvider } from '../../core/account/session';
import { usePickLocalized } from '../../core/text/language';
import { useFormat } from '../../core/text/use_format';
import { WhatAbout } from '../../core/ui/buttons/what_about';
import { ItemCard } from '../../core/ui/lists/item_card';
import { consultationModeLabel } from '../teleconsultation/consultation_modes';
import styles from './appointment_card.module.css';
import { type Appointment, appointmentStatusLabel, zoneAtPractice } from './appointments';
import { PatientActions } from './patient_actions';
import { PatientMenu } from './patient_menu';
import { ProfessionalActions } from './professional_actions';

interface AppointmentCardProps {
  appointment: Appointment;
  /** With whom and for whom it is, as far as that is known. */
  names: readonly (string | null | undefined)[];
}

/** An appointment with what the person can do about it, on whichever side she is. */
export function AppointmentCard({ appointment, names }: AppointmentCardProps) {
  const pickLocalized = usePickLocalized();
  const format = useFormat();
  const isMySchedule = sessionProvider(({ userId }) => userId === appointment.practitionerUserId);
  const { startsAt, mode, status, reason, immediate } = appointment;
  const isRequested = status === 'requested';
  const who = names.filter(Boolean).join(' · ');
  const facts = [
    consultationModeLabel(pickLocalized, mode),
    appointmentStatusLabel(pickLocalized, status),
    isRequested && !isMySchedule && pickLocalized('en attente du médecin', 'waiting for the doctor'),
    reason,
  ];
  const title = format.moment(startsAt) + zoneAtPractice(format, mode, startsAt);
  const about = [who, title].filter(Boolean).join(' · ');
  const Actions = isMySchedule ? ProfessionalActions : PatientActions;
  return (
    <ItemCard
      leading={isMySchedule && immediate && isRequested && <IcRoundBolt aria-hidden="true" />}
      tone={isMySchedule && immediate && isRequested ? 'red' : undefined}
      title={title}
      subtitle={
        <>
          {who && <span className={styles.who}>{who}</span>}
          {facts.filter(Boolean).join(' · ')}
        </>
      }
      action={!isMySchedule && <PatientMenu appointment={appointment} about={about} />}
    >
      {/* Two may begin at the same time. */}
      <WhatAbout value={about}>
        <Actions appointment={appointment} about={about} />
      </WhatAbout>
    </ItemCard>
  );
}
