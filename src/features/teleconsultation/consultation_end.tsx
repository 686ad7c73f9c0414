import IcRoundCheckCircle from '~icons/ic/round-check-circle';
import IcRoundEventBusy from '~icons/ic/round-event-busy';
import { locationInFamily } from '../../core/account/patient_location';
import { push } from '../../core/navigation/page_stack';
import { usePickLocalized } from '../../core/text/language';
import { PrimaryButton } from '../../core/ui/buttons/primary_button';
import { InfoNote } from '../../core/ui/facts/info_note';
import type { HeldAppointment } from './consultation_records_repository';

interface ConsultationEndProps {
  isPractitioner: boolean;
  appointment: HeldAppointment | null | undefined;
}

/** What stands in place of the call once nobody can join it any more. */
export function ConsultationEnd({ isPractitioner, appointment }: ConsultationEndProps) {
  const pickLocalized = usePickLocalized();
  if (appointment?.status === 'cancelled' || appointment?.status === 'no_show') {
    return (
      <InfoNote icon={<IcRoundEventBusy />} tone="orange">
        {pickLocalized("Cette consultation n'a pas eu lieu.", 'This consultation did not take place.')}
      </InfoNote>
    );
  }
  if (appointment?.status === 'pending') {
    return (
      <>
        <InfoNote icon={<IcRoundEventBusy />} tone="orange">
          {pickLocalized(
            'Une autre date est proposée pour cette consultation.',
            'Another date is suggested for this consultation.',
          )}
        </InfoNote>
        {!isPractitioner && (
          <PrimaryButton
            label={pickLocalized('Voir mes rendez-vous', 'See my appointments')}
            onPress={() => push('/appointments')}
          />
        )}
      </>
    );
  }
  if (isPractitioner) {
    return (
      <InfoNote icon={<IcRoundCheckCircle />} tone="green">
        {pickLocalized('La consultation est terminée.', 'The consultation has ended.')}
      </InfoNote>
    );
  }
  return (
    <>
      <InfoNote icon={<IcRoundCheckCircle />} tone="green">
        {pickLocalized(
          "La consultation est terminée. Une fois signé, le rapport du médecin s'ouvre depuis vos consultations.",
          "The consultation has ended. Once signed, the doctor's report opens from your consultations.",
        )}
      </InfoNote>
      <PrimaryButton
        label={pickLocalized('Voir les consultations', 'See the consultations')}
        onPress={() =>
          push(
            appointment
              ? locationInFamily('/records/consultations', appointment.patient_id)
              : '/records/consultations',
          )
        }
      />
    </>
  );
}
