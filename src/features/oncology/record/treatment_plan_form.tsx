import type { TreatmentPlanParams, TreatmentPlanRow } from '../../../../contract/oncology/record';
import { callAppRpc } from '../../../core/backend/backend';
import type { Questions } from '../../../core/form/form_item';
import { FormTask } from '../../../core/form/form_task';
import { usePickLocalized } from '../../../core/text/language';
import { SimplePage } from '../../../core/ui/pages/simple_page';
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
  ] as const satisfies Questions;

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
        save={({ modality, title, description, status, startOn, endOn }, sending) =>
          save({ modality, title, description, status, start_on: startOn, end_on: endOn }, sending)
        }
      />
    </SimplePage>
  );
}
