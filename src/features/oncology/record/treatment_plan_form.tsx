import { useQueryClient } from '@tanstack/react-query';
import type {
  TreatmentPlanParams,
  TreatmentPlanRow,
  TreatmentSessionRow,
} from '../../../../contract/oncology/record';
import { callAppRpc } from '../../../core/backend/backend';
import type { Questions } from '../../../core/form/form_item';
import { FormTask } from '../../../core/form/form_task';
import { textOf } from '../../../core/form/text_answer';
import { type PickLocalized, usePickLocalized } from '../../../core/text/language';
import { type Format, useFormat } from '../../../core/text/use_format';
import { SimplePage } from '../../../core/ui/pages/simple_page';
import { oncologyRecordProvider, professionalPurpose } from './oncology_record';
import { newsOf } from './session_news';
import { isToldQuestion, TellField, useSaveAndTell } from './tell_patient';
import { optionsWith, treatmentModalities, treatmentPlanStatuses } from './treatment_words';
import { explainEntry, useEntrySaving } from './use_entry_saving';

const range = () => ({ first: '2000-01-01', last: '2100-01-01' });

const questionsAbout = (plan: TreatmentPlanRow | null) =>
  [
    {
      kind: 'select',
      name: 'modality',
      label: ['Type de traitement', 'Treatment type'],
      options: optionsWith(treatmentModalities, plan?.modality),
      assumed: 'OTHER',
    },
    { kind: 'text', name: 'title', label: ['Intitulé *', 'Title *'], asTyped: true },
    {
      kind: 'text',
      name: 'description',
      label: ["Description (décision de l'équipe)", 'Description (team decision)'],
      lines: 5,
      asTyped: true,
    },
    {
      kind: 'select',
      name: 'status',
      label: ['Statut', 'Status'],
      options: optionsWith(treatmentPlanStatuses, plan?.status),
      assumed: 'PLANNED',
    },
    { kind: 'date', name: 'startOn', label: ['Début', 'Start'], range },
    { kind: 'date', name: 'endOn', label: ['Fin', 'End'], range },
    {
      ...isToldQuestion,
      view: plan && <StopNews plan={plan} />,
      when: ({ status }) => cancelledBy(plan, textOf(status)).length > 0,
    },
  ] as const satisfies Questions;

/**
 * The sessions to which a patient would still come once her treatment is stopped, or for which she may still come since
 * that answer was lost.
 */
const cancelledBy = (plan: TreatmentPlanRow | null, status: string): TreatmentSessionRow[] => {
  if (status !== 'STOPPED') return [];
  const before = plan?.status === 'STOPPED' ? 'CANCELLED' : 'SCHEDULED';
  return (plan?.sessions ?? []).filter(
    (session) => session.status === before && newsOf(session, { ...session, status: 'CANCELLED' }),
  );
};

/** What she reads of it. */
const wordsOfStop = (pickLocalized: PickLocalized, format: Format, plan: TreatmentPlanRow): string => {
  const days = cancelledBy(plan, 'STOPPED').map(
    ({ scheduled_at }) => format.fullMoment(new Date(scheduled_at)) + format.zone(scheduled_at),
  );
  return pickLocalized(
    `Votre traitement « ${plan.title} » est arrêté. Ne venez plus à ces séances : ${days.join(' ; ')}.`,
    `Your treatment “${plan.title}” has been stopped. Don't come to these sessions any more: ${days.join('; ')}.`,
  );
};

const asSent = (row: TreatmentPlanRow): TreatmentPlanParams => ({
  modality: row.modality,
  title: row.title,
  description: row.description ?? '',
  status: row.status,
  start_on: row.start_on,
  end_on: row.end_on,
});

interface TreatmentPlanFormProps {
  patientId: string;
  name: string;
  /** Null for a new one. */
  plan: TreatmentPlanRow | null;
}

/** What the care team has decided to do against a cancer. */
export function TreatmentPlanForm({ patientId, name, plan }: TreatmentPlanFormProps) {
  const pickLocalized = usePickLocalized();
  const format = useFormat();
  const saveAndTell = useSaveAndTell(patientId, name);
  const holders = useQueryClient();
  const readAgain = async ({ id }: TreatmentPlanRow) => {
    const { plans } = await holders.fetchQuery(oncologyRecordProvider(patientId, professionalPurpose));
    return plans?.find((each) => each.id === id) ?? null;
  };
  const { save } = useEntrySaving({
    patientId,
    opened: plan,
    rowsOf: (record) => record.plans ?? [],
    asSent,
    save: (p_id, p: TreatmentPlanParams) => callAppRpc('onco_plan_save', { p_patient: patientId, p_id, p }),
  });
  return (
    <SimplePage title={pickLocalized('Plan de traitement', 'Treatment plan')} subtitle={name}>
      <FormTask
        name="treatment plan"
        about={`${patientId} ${plan?.id ?? ''}`}
        submitLabel={pickLocalized('Enregistrer', 'Save')}
        questions={questionsAbout(plan)}
        start={
          plan
            ? {
                modality: plan.modality,
                title: plan.title,
                description: plan.description ?? '',
                status: plan.status,
                startOn: plan.start_on,
                endOn: plan.end_on,
              }
            : undefined
        }
        explain={explainEntry}
        save={async ({ modality, title, description, status, startOn, endOn, isTold }, sending) => {
          const sent = { modality, title, description, status, start_on: startOn, end_on: endOn };
          // A colleague may have added a session meanwhile, which ends with the others.
          const now = plan && isTold && status === 'STOPPED' ? await readAgain(plan) : null;
          if (!now || cancelledBy(now, status).length === 0) return save(sent, sending);
          return saveAndTell({
            save: () => save(sent, sending),
            text: wordsOfStop(pickLocalized, format, now),
            done: ['Traitement arrêté', 'Treatment stopped'],
          });
        }}
      />
    </SimplePage>
  );
}

function StopNews({ plan }: { plan: TreatmentPlanRow }) {
  return <TellField text={wordsOfStop(usePickLocalized(), useFormat(), plan)} />;
}
