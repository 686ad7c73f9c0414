import IcRoundCall from '~icons/ic/round-call';
import IcRoundPhoneDisabled from '~icons/ic/round-phone-disabled';
import IcRoundVideocam from '~icons/ic/round-videocam';
import { useIsReached } from '../../core/account/use_is_reached';
import { callAppRpc } from '../../core/backend/backend';
import { FormDialog } from '../../core/form/form_dialog';
import type { Questions } from '../../core/form/form_item';
import { serverNow } from '../../core/state/server_clock';
import { usePickLocalized } from '../../core/text/language';
import { InfoNote } from '../../core/ui/facts/info_note';
import { AppointmentsRepository, remoteModeQuestion } from './appointments';

export interface CalledPatient {
  patientId: string;
  label: string;
}

/** A consultation that somebody has begun lately is still the one that she means. */
const recently = 600_000;

/** The consultation that an earlier try has begun after all, when only its answer was lost. */
async function findBegun(patientId: string): Promise<string | undefined> {
  const begun = (await AppointmentsRepository.listAppointments()).find(
    (appointment) =>
      appointment.immediate &&
      appointment.status === 'confirmed' &&
      appointment.patientId === patientId &&
      serverNow().getTime() - appointment.startsAt.getTime() < recently,
  );
  return begun?.id;
}

const questions = [
  { ...remoteModeQuestion, icons: { VIDEO: <IcRoundVideocam />, AUDIO: <IcRoundCall /> } },
  { kind: 'text', name: 'reason', label: ['Motif', 'Reason'], most: 300 },
] as const satisfies Questions;

/** Calls a patient to a consultation right now, and answers its appointment. */
export function ImmediateConsultationDialog({ patientId, label }: CalledPatient) {
  const pickLocalized = usePickLocalized();
  const isReached = useIsReached(patientId);
  return (
    <FormDialog
      name="immediate consultation"
      about={patientId}
      ofNow
      title={pickLocalized('Consultation immédiate', 'Immediate consultation')}
      subject={label}
      saveLabel={pickLocalized('Démarrer', 'Start')}
      questions={questions}
      save={async ({ mode, reason }, { steps }) => {
        const begun = steps.done.tried && (await findBegun(patientId));
        if (begun) return begun;
        await steps.once('tried', null, () => true);
        const id: unknown = await callAppRpc('start_immediate_consultation', {
          p_patient: patientId,
          p_mode: mode,
          p_reason: reason || null,
        });
        if (typeof id !== 'string') throw new TypeError('The appointment has no id');
        return id;
      }}
    >
      {isReached === undefined ? null : isReached ? (
        <p>
          {pickLocalized(
            'Le patient est prévenu et rejoint la consultation depuis son téléphone.',
            'The patient is notified and joins the consultation from their phone.',
          )}
        </p>
      ) : (
        <InfoNote icon={<IcRoundPhoneDisabled />} tone="orange">
          {pickLocalized(
            "Ce patient n'a peut-être pas l'application : rien ne le préviendrait. Appelez-le d'abord.",
            'This patient may not have the app: nothing would notify them. Call them first.',
          )}
        </InfoNote>
      )}
    </FormDialog>
  );
}
