import { useQuery } from '@tanstack/react-query';
import IcOutlineInfo from '~icons/ic/outline-info';
import IcRoundCheckCircle from '~icons/ic/round-check-circle';
import IcRoundPlayArrow from '~icons/ic/round-play-arrow';
import { locationInFamily } from '../../core/account/patient_location';
import { push } from '../../core/navigation/page_stack';
import { usePickLocalized } from '../../core/text/language';
import { useFormat } from '../../core/text/use_format';
import { OutlinedButton } from '../../core/ui/buttons/outlined_button';
import { PrimaryButton } from '../../core/ui/buttons/primary_button';
import { confirmAction } from '../../core/ui/dialogs/confirm_action';
import { InfoNote } from '../../core/ui/facts/info_note';
import { Card } from '../../core/ui/lists/card';
import { ListRow } from '../../core/ui/lists/list_row';
import { Spinner } from '../../core/ui/pages/spinner';
import { consultationModeLabel } from '../teleconsultation/consultation_modes';
import {
  cancelAppointment,
  explainAppointmentChange,
  useAppointmentChange,
  wordsOfCancelling,
} from './appointment_changes';
import type { Appointment } from './appointments';
import { immediateDoctorsProvider, requestedAppointmentProvider } from './immediate_request';
import { useAppointmentNames } from './use_appointment_names';

interface ImmediateRequestPanelProps {
  id: string;
  /** She wants to ask somebody else. */
  onGivenUp: () => void;
}

/** What has become of a request for a consultation right now. */
export function ImmediateRequestPanel({ id, onGivenUp }: ImmediateRequestPanelProps) {
  const pickLocalized = usePickLocalized();
  const { data: request, refetch } = useQuery(requestedAppointmentProvider(id));
  const { change } = useAppointmentChange();
  const format = useFormat();
  const doctor = useDoctorName(request);
  const status = request?.status;

  async function cancel() {
    let isTried = false;
    let isCancelled = false;
    await confirmAction({
      title: pickLocalized('Annuler cette demande ?', 'Cancel this request?'),
      confirmLabel: pickLocalized('Annuler la demande', 'Cancel the request'),
      cancelLabel: pickLocalized('Retour', 'Back'),
      danger: true,
      act: async () => {
        const { data: now } = await refetch({ throwOnError: true });
        // Whoever has accepted meanwhile isn't sent away unseen. Of an earlier try only the answer may have been lost.
        if (now?.status !== 'requested' && !(isTried && now?.status === 'cancelled')) return;
        isTried = true;
        await change(
          () => cancelAppointment(now),
          ['Demande annulée.', 'Request cancelled.'],
          wordsOfCancelling(pickLocalized, format, now),
        );
        isCancelled = true;
      },
      explain: explainAppointmentChange,
    });
    if (isCancelled) onGivenUp();
  }

  if (status === 'confirmed') {
    return (
      <>
        <InfoNote icon={<IcRoundCheckCircle />} tone="teal">
          {pickLocalized(
            'Le médecin a accepté : la consultation commence.',
            'The doctor accepted: the consultation is starting.',
          )}
        </InfoNote>
        <PrimaryButton
          icon={<IcRoundPlayArrow />}
          label={pickLocalized('Rejoindre la consultation', 'Join the consultation')}
          onPress={() => push(`/teleconsult/${encodeURIComponent(id)}`)}
        />
      </>
    );
  }
  if (status === 'completed' || status === 'no_show') {
    return (
      <>
        <InfoNote icon={<IcRoundCheckCircle />} tone="green">
          {pickLocalized('La consultation est terminée.', 'The consultation has ended.')}
        </InfoNote>
        <PrimaryButton
          label={pickLocalized('Voir les consultations', 'See the consultations')}
          onPress={() => request && push(locationInFamily('/records/consultations', request.patientId))}
        />
        <OutlinedButton
          label={pickLocalized('Choisir un autre médecin', 'Choose another doctor')}
          onPress={onGivenUp}
        />
      </>
    );
  }
  if (status === 'cancelled') {
    return (
      <>
        <InfoNote icon={<IcOutlineInfo />} tone="orange">
          {pickLocalized(
            "Le médecin n'est pas disponible. Choisissez un autre médecin.",
            'The doctor is not available. Choose another doctor.',
          )}
        </InfoNote>
        <PrimaryButton
          label={pickLocalized('Choisir un autre médecin', 'Choose another doctor')}
          onPress={onGivenUp}
        />
      </>
    );
  }
  return (
    <Card>
      <ListRow
        leading={<Spinner />}
        title={pickLocalized(
          'Demande envoyée. En attente de la réponse du médecin…',
          "Request sent. Waiting for the doctor's answer…",
        )}
        subtitle={
          request && [doctor, consultationModeLabel(pickLocalized, request.mode)].filter(Boolean).join(' · ')
        }
      />
      {status === 'requested' && (
        <OutlinedButton label={pickLocalized('Annuler', 'Cancel')} onPress={cancel} />
      )}
    </Card>
  );
}

/** She may have asked somebody who isn't one of her own doctors. */
function useDoctorName(request: Appointment | null | undefined): string | null | undefined {
  const reachable = useQuery(immediateDoctorsProvider).data;
  const namesIn = useAppointmentNames(request ? [request] : []);
  if (!request) return null;
  const found = reachable?.find(({ user_id }) => user_id === request.practitionerUserId);
  return found?.name ?? namesIn(request)[1];
}
