import IcRoundCheck from '~icons/ic/round-check';
import { closesAfter } from '../../../contract/appointments';
import { locationInFamily } from '../../core/account/patient_location';
import { push } from '../../core/navigation/page_stack';
import { serverNow } from '../../core/state/server_clock';
import { usePickLocalized } from '../../core/text/language';
import { useFormat } from '../../core/text/use_format';
import { OutlinedButton } from '../../core/ui/buttons/outlined_button';
import { PrimaryButton } from '../../core/ui/buttons/primary_button';
import { TextButton } from '../../core/ui/buttons/text_button';
import { confirmAction } from '../../core/ui/dialogs/confirm_action';
import { type ActionsProps, AppointmentActions } from './appointment_actions';
import styles from './appointment_actions.module.css';
import {
  cancelAppointment,
  confirmAppointment,
  explainAppointmentChange,
  useAppointmentChange,
  wordsOfCancelling,
} from './appointment_changes';
import { awaitsPatient, hasBegun } from './appointments';

/** What a patient can do about her appointment, or about that of somebody for whom she acts. */
export function PatientActions({ appointment, about }: ActionsProps) {
  const pickLocalized = usePickLocalized();
  const { isPending, run, change } = useAppointmentChange();
  const format = useFormat();
  const { id, status, patientId, startsAt } = appointment;
  const isAhead = !hasBegun(appointment);
  // Her doctor may be waiting already for whoever reads at the hour that she has to confirm.
  const awaitsMe =
    awaitsPatient(appointment) && Number(serverNow()) - Number(startsAt) < closesAfter * 60_000;
  const isProposal = awaitsMe && status === 'pending';

  const askToCancel = () =>
    confirmAction({
      about,
      title: isProposal
        ? pickLocalized('Refuser cette date ?', 'Decline this date?')
        : pickLocalized('Annuler ce rendez-vous ?', 'Cancel this appointment?'),
      text: isProposal
        ? pickLocalized('Le rendez-vous sera annulé.', 'The appointment will be cancelled.')
        : undefined,
      confirmLabel: isProposal
        ? pickLocalized('Refuser', 'Decline')
        : pickLocalized('Annuler le rendez-vous', 'Cancel the appointment'),
      cancelLabel: pickLocalized('Retour', 'Back'),
      danger: true,
      act: () =>
        change(
          () => cancelAppointment(id),
          ['Rendez-vous annulé.', 'Appointment cancelled.'],
          wordsOfCancelling(pickLocalized, format, appointment),
        ),
      explain: explainAppointmentChange,
    });

  return (
    <>
      {isProposal && (
        <p className={styles.question}>
          {pickLocalized(
            'Le médecin propose cette date et ce mode. Acceptez-vous ?',
            'The doctor suggests this date and mode. Do you accept?',
          )}
        </p>
      )}
      <AppointmentActions appointment={appointment}>
        {awaitsMe && (
          <PrimaryButton
            icon={<IcRoundCheck />}
            label={pickLocalized('Confirmer', 'Confirm')}
            busy={isPending}
            onPress={() =>
              run(() => confirmAppointment(appointment), ['Rendez-vous confirmé.', 'Appointment confirmed.'])
            }
          />
        )}
        {isProposal && <OutlinedButton label={pickLocalized('Refuser', 'Decline')} onPress={askToCancel} />}
        {status === 'completed' && (
          <OutlinedButton
            label="Consultations"
            onPress={() => push(locationInFamily('/records/consultations', patientId))}
          />
        )}
        {isAhead && (status === 'requested' || status === 'accepted' || status === 'confirmed') && (
          <TextButton label={pickLocalized('Annuler', 'Cancel')} onPress={askToCancel} />
        )}
      </AppointmentActions>
    </>
  );
}
