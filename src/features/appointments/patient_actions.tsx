import { useQuery } from '@tanstack/react-query';
import IcRoundCheck from '~icons/ic/round-check';
import { usePickLocalized } from '../../core/text/language';
import { useFormat } from '../../core/text/use_format';
import { OutlinedButton } from '../../core/ui/buttons/outlined_button';
import { PrimaryButton } from '../../core/ui/buttons/primary_button';
import { confirmAction } from '../../core/ui/dialogs/confirm_action';
import { upcomingConsultationsProvider } from '../teleconsultation/upcoming_consultations';
import { type ActionsProps, AppointmentEntrance } from './appointment_actions';
import styles from './appointment_actions.module.css';
import {
  cancelAppointment,
  confirmAppointment,
  explainAppointmentChange,
  useAppointmentChange,
  wordsOfCancelling,
} from './appointment_changes';
import { awaitsPatient } from './appointments';

/** Calls an appointment off, or declines the date that is proposed for it, once she is sure. */
export function useCancelling({ appointment, about }: ActionsProps): () => void {
  const pickLocalized = usePickLocalized();
  const format = useFormat();
  const { change } = useAppointmentChange();
  const isProposal = appointment.status === 'pending';
  const upcoming = useQuery({ ...upcomingConsultationsProvider, refetchInterval: false }).data;
  const hasStarted = upcoming?.some(({ id, hasStarted }) => id === appointment.id && hasStarted);
  return () =>
    void confirmAction({
      about,
      title: isProposal
        ? pickLocalized('Refuser cette date ?', 'Decline this date?')
        : pickLocalized('Annuler ce rendez-vous ?', 'Cancel this appointment?'),
      text: isProposal
        ? pickLocalized('Le rendez-vous sera annulé.', 'The appointment will be cancelled.')
        : hasStarted
          ? pickLocalized(
              'Le médecin a commencé la consultation : il ne pourrait plus en écrire le rapport.',
              'The doctor has started the consultation: they could no longer write its report.',
            )
          : undefined,
      confirmLabel: isProposal
        ? pickLocalized('Refuser', 'Decline')
        : pickLocalized('Annuler le rendez-vous', 'Cancel the appointment'),
      cancelLabel: pickLocalized('Retour', 'Back'),
      danger: true,
      act: () =>
        change(
          () => cancelAppointment(appointment),
          ['Rendez-vous annulé.', 'Appointment cancelled.'],
          wordsOfCancelling(pickLocalized, format, appointment),
        ),
      explain: explainAppointmentChange,
    });
}

/** What a patient has to do about her appointment now, or about that of somebody for whom she acts. */
export function PatientActions({ appointment, about }: ActionsProps) {
  const pickLocalized = usePickLocalized();
  const { isPending, run } = useAppointmentChange();
  const askToCancel = useCancelling({ appointment, about });
  const isProposal = appointment.status === 'pending';
  return (
    <>
      <AppointmentEntrance appointment={appointment} />
      {isProposal && (
        <p className={styles.question}>
          {pickLocalized(
            'Le médecin propose cette date et ce mode. Acceptez-vous ?',
            'The doctor suggests this date and mode. Do you accept?',
          )}
        </p>
      )}
      {awaitsPatient(appointment) && (
        <div className={styles.answers}>
          <PrimaryButton
            icon={<IcRoundCheck />}
            label={pickLocalized('Confirmer', 'Confirm')}
            busy={isPending}
            onPress={() =>
              run(() => confirmAppointment(appointment), ['Rendez-vous confirmé.', 'Appointment confirmed.'])
            }
          />
          {isProposal && <OutlinedButton label={pickLocalized('Refuser', 'Decline')} onPress={askToCancel} />}
        </div>
      )}
    </>
  );
}
