import IcOutlineEvent from '~icons/ic/outline-event';
import IcRoundChatBubbleOutline from '~icons/ic/round-chat-bubble-outline';
import type {
  TreatmentPlanRow,
  TreatmentSessionParams,
  TreatmentSessionRow,
} from '../../../../contract/oncology/record';
import { callAppRpc } from '../../../core/backend/backend';
import { useFormField } from '../../../core/form/form_field';
import type { Questions } from '../../../core/form/form_item';
import { FormTask } from '../../../core/form/form_task';
import { textOf } from '../../../core/form/text_answer';
import { showMessageSnack } from '../../../core/navigation/snack';
import { localNow } from '../../../core/state/server_clock';
import { parseDateText } from '../../../core/text/dates';
import { type PickLocalized, usePickLocalized } from '../../../core/text/language';
import { type Format, useFormat } from '../../../core/text/use_format';
import { OutlinedButton } from '../../../core/ui/buttons/outlined_button';
import { InfoNote } from '../../../core/ui/facts/info_note';
import { CheckRow } from '../../../core/ui/fields/check_row';
import { pickDateTime } from '../../../core/ui/fields/date_time_pickers';
import { FieldLabel } from '../../../core/ui/fields/field_label';
import { SimplePage } from '../../../core/ui/pages/simple_page';
import { actAndWrite } from '../../connect/messages/act_and_write';
import { openCareConversation } from '../../connect/new_conversation/start_conversation';
import { notesOfMoved } from './moved_session';
import { optionsWith, treatmentSessionStatuses } from './treatment_words';
import { explainEntry, useEntrySaving } from './use_entry_saving';

const questionsAbout = (session: TreatmentSessionRow | null) =>
  [
    { kind: 'own', name: 'scheduledAt', read: textOf, view: <MomentField /> },
    {
      kind: 'own',
      name: 'isTold',
      read: (value: unknown) => value !== false,
      view: <TellField before={session?.scheduled_at ?? ''} />,
      when: ({ scheduledAt, status }) => isMovedFrom(session, textOf(scheduledAt), textOf(status)),
    },
    { kind: 'text', name: 'place', label: ['Lieu', 'Place'], asTyped: true },
    {
      kind: 'select',
      name: 'status',
      label: ['Statut', 'Status'],
      options: optionsWith(treatmentSessionStatuses, session?.status),
      assumed: 'SCHEDULED',
    },
    { kind: 'text', name: 'notes', label: 'Notes', lines: 3, asTyped: true },
  ] as const satisfies Questions;

/** The instant as it is sent; for what can't be read, the same hour tomorrow. */
const instantOf = (text: string | undefined): string =>
  (parseDateText(text) ?? new Date(localNow().getTime() + 86_400_000)).toISOString();

/** Whether a patient who was expected at one time is expected at another now. */
const isMovedFrom = (session: TreatmentSessionRow | null, scheduledAt: string, status: string): boolean =>
  session?.status === 'SCHEDULED' &&
  status === 'SCHEDULED' &&
  Date.parse(scheduledAt) !== Date.parse(session.scheduled_at);

/** What she reads of it. */
const wordsOfMove = (pickLocalized: PickLocalized, format: Format, before: string, now: string): string =>
  pickLocalized(
    `Votre séance du ${format.fullMoment(new Date(before))} est déplacée. Nouvelle date : ${format.fullMoment(new Date(now))}.`,
    `Your session on ${format.fullMoment(new Date(before))} has been moved. New date: ${format.fullMoment(new Date(now))}.`,
  );

const asSent = (row: TreatmentSessionRow): TreatmentSessionParams => ({
  scheduled_at: instantOf(row.scheduled_at),
  place: row.place ?? '',
  notes: row.notes ?? '',
  status: row.status,
});

interface TreatmentSessionFormProps {
  patientId: string;
  name: string;
  plan: TreatmentPlanRow;
  /** Null for a new one. */
  session: TreatmentSessionRow | null;
}

/** When and where a patient is treated. */
export function TreatmentSessionForm({ patientId, name, plan, session }: TreatmentSessionFormProps) {
  const pickLocalized = usePickLocalized();
  const format = useFormat();
  const { save } = useEntrySaving({
    patientId,
    opened: session,
    rowsOf: (record) => record.plans?.find(({ id }) => id === plan.id)?.sessions ?? [],
    asSent,
    save: (p_id, p: TreatmentSessionParams) => callAppRpc('onco_session_save', { p_plan: plan.id, p_id, p }),
  });
  return (
    <SimplePage title={pickLocalized('Séance', 'Session')} subtitle={`${name} · ${plan.title}`}>
      <FormTask
        name="treatment session"
        about={`${plan.id} ${session?.id ?? ''}`}
        submitLabel={pickLocalized('Enregistrer', 'Save')}
        questions={questionsAbout(session)}
        start={{
          scheduledAt: instantOf(session?.scheduled_at),
          place: session?.place ?? '',
          status: session?.status ?? 'SCHEDULED',
          notes: session?.notes ?? '',
        }}
        explain={explainEntry}
        save={async ({ scheduledAt, place, notes, status, isTold }, sending) => {
          const sent = { scheduled_at: scheduledAt, place, notes, status };
          if (!session || !isMovedFrom(session, scheduledAt, status)) return save(sent, sending);
          const before = session.scheduled_at;
          const moved = {
            ...sent,
            notes: notesOfMoved(pickLocalized, notes, format.fullMoment(new Date(before))),
          };
          if (!isTold) return save(moved, sending);
          const isHeard = await actAndWrite({
            openConversation: () => openCareConversation({ patientId, label: name }),
            act: () => save(moved, sending),
            text: wordsOfMove(pickLocalized, format, before, scheduledAt),
          });
          showMessageSnack(
            isHeard
              ? pickLocalized(
                  'Séance déplacée : le message est envoyé.',
                  'Session moved: the message is sent.',
                )
              : pickLocalized(
                  "Séance déplacée, mais votre message n'est pas arrivé : appelez le patient.",
                  "Session moved, but your message didn't arrive: call the patient.",
                ),
          );
        }}
      />
    </SimplePage>
  );
}

function MomentField() {
  const pickLocalized = usePickLocalized();
  const format = useFormat();
  const { value, change } = useFormField('scheduledAt');
  const moment = textOf(value);
  const pickMoment = async () => {
    const range = { first: '2000-01-01', last: '2100-01-01' };
    const picked = await pickDateTime(parseDateText(moment) ?? localNow(), range);
    if (picked) change(picked.toISOString());
  };
  return (
    <div>
      <FieldLabel text={pickLocalized('Date et heure', 'Date and time')} />
      <OutlinedButton icon={<IcOutlineEvent />} label={format.dateTime(moment)} onPress={pickMoment} />
    </div>
  );
}

/** Offers to write to the patient, who would come on the old day. */
function TellField({ before }: { before: string }) {
  const pickLocalized = usePickLocalized();
  const format = useFormat();
  const now = textOf(useFormField('scheduledAt').value);
  const { value, change } = useFormField('isTold');
  return (
    <div>
      <CheckRow
        label={pickLocalized('Envoyer ce message au patient', 'Send this message to the patient')}
        checked={value !== false}
        onChange={change}
      />
      <InfoNote icon={<IcRoundChatBubbleOutline />} tone="blue">
        {wordsOfMove(pickLocalized, format, before, now)}
      </InfoNote>
    </div>
  );
}
