import IcOutlineEvent from '~icons/ic/outline-event';
import type {
  TreatmentPlanRow,
  TreatmentSessionParams,
  TreatmentSessionRow,
} from '../../../../contract/oncology/record';
import { callAppRpc } from '../../../core/backend/backend';
import type { JsonMap } from '../../../core/backend/json_map';
import { useFormField, useFormResult } from '../../../core/form/form_field';
import type { Questions } from '../../../core/form/form_item';
import { FormTask } from '../../../core/form/form_task';
import { textOf } from '../../../core/form/text_answer';
import { localNow } from '../../../core/state/server_clock';
import { parseDateText } from '../../../core/text/dates';
import { usePickLocalized } from '../../../core/text/language';
import { useFormat } from '../../../core/text/use_format';
import { OutlinedButton } from '../../../core/ui/buttons/outlined_button';
import { pickDateTime } from '../../../core/ui/fields/date_time_pickers';
import { FieldLabel } from '../../../core/ui/fields/field_label';
import { SimplePage } from '../../../core/ui/pages/simple_page';
import { notesOfMoved } from './moved_session';
import { doneWords, type Expected, hasOtherDate, newsOf, wordsOf } from './session_news';
import { isToldQuestion, TellField, useSaveAndTell } from './tell_patient';
import { optionsWith, treatmentSessionStatuses } from './treatment_words';
import { explainEntry, useEntrySaving } from './use_entry_saving';

/** When and where she is expected by what stands in the form. */
const expectedIn = ({ scheduledAt, status = 'SCHEDULED', place }: JsonMap): Expected => ({
  scheduled_at: textOf(scheduledAt),
  status: textOf(status),
  place: textOf(place),
});

const questionsAbout = (session: TreatmentSessionRow | null) =>
  [
    { kind: 'own', name: 'scheduledAt', read: textOf, view: <MomentField /> },
    { kind: 'text', name: 'place', label: ['Lieu', 'Place'], asTyped: true },
    {
      kind: 'select',
      name: 'status',
      label: ['Statut', 'Status'],
      options: optionsWith(treatmentSessionStatuses, session?.status),
      assumed: 'SCHEDULED',
    },
    { kind: 'text', name: 'notes', label: 'Notes', lines: 3, asTyped: true },
    {
      ...isToldQuestion,
      view: <SessionNews session={session} />,
      when: (values) => newsOf(session, expectedIn(values)) != null,
    },
  ] as const satisfies Questions;

/** The instant as it is sent; for what can't be read, the same hour tomorrow. */
const instantOf = (text: string | undefined): string =>
  (parseDateText(text) ?? new Date(localNow().getTime() + 86_400_000)).toISOString();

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
  const saveAndTell = useSaveAndTell(patientId, name);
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
        today={session ? undefined : { scheduledAt: instantOf(undefined) }}
        start={{
          scheduledAt: instantOf(session?.scheduled_at),
          place: session?.place ?? '',
          status: session?.status ?? 'SCHEDULED',
          notes: session?.notes ?? '',
        }}
        explain={explainEntry}
        save={async ({ scheduledAt, place, notes, status, isTold }, sending) => {
          const now = { scheduled_at: scheduledAt, place, status };
          const news = newsOf(session, now);
          const isMoved = news === 'moved' && session && hasOtherDate(session, now);
          const before = isMoved && format.fullMoment(new Date(session.scheduled_at));
          const sent = { ...now, notes: before ? notesOfMoved(pickLocalized, notes, before) : notes };
          if (!news || !isTold) return save(sent, sending);
          return saveAndTell({
            save: () => save(sent, sending),
            text: wordsOf(pickLocalized, format, session, now),
            done: doneWords[news],
          });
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

/** What she reads once it is saved. */
function SessionNews({ session }: { session: TreatmentSessionRow | null }) {
  const pickLocalized = usePickLocalized();
  const format = useFormat();
  const text = useFormResult((values) => wordsOf(pickLocalized, format, session, expectedIn(values)));
  return <TellField text={text} />;
}
