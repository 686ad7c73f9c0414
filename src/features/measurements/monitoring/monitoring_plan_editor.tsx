import { useQueryClient } from '@tanstack/react-query';
import IcOutlineAssignment from '~icons/ic/outline-assignment';
import IcRoundCheck from '~icons/ic/round-check';
import type { MonitoringPlanProcedures, MonitoringProgram } from '../../../../contract/measurements/plans';
import { shortestNote } from '../../../../contract/written_texts';
import { callAppRpc } from '../../../core/backend/backend';
import { jsonMapOrEmpty } from '../../../core/backend/json_map';
import { FormDialog } from '../../../core/form/form_dialog';
import type { CodeOptions, Questions } from '../../../core/form/form_item';
import type { Sending } from '../../../core/form/use_questions';
import { usePickLocalized } from '../../../core/text/language';
import type { Wording } from '../../../core/text/wording';
import { rereadMeasurements } from '../reread_measurements';
import { PatientMonitoringPlans } from './monitoring_plans';
import { monitoringPlanStatusProvider } from './my_plans';
import { isPlanComplete, planChoicesOf, planItemsOf } from './plan_items';
import { PlanItemsField } from './plan_items_field';
import { stepperQuestion } from './stepper_row';

const monitoringProgramLabels: Record<MonitoringProgram, Wording> = {
  HYPERTENSION: ['Hypertension artérielle', 'Hypertension'],
  DIABETES: ['Diabète', 'Diabetes'],
  CARDIOVASCULAR: ['Maladie cardiovasculaire', 'Cardiovascular disease'],
  CHRONIC_RESPIRATORY: ['Maladie respiratoire chronique', 'Chronic respiratory disease'],
  KIDNEY_DISEASE: ['Insuffisance rénale', 'Kidney disease'],
  WEIGHT: ['Suivi pondéral', 'Weight follow-up'],
  PREGNANCY: ['Suivi de grossesse', 'Pregnancy follow-up'],
  PEDIATRIC: ['Suivi pédiatrique', 'Paediatric follow-up'],
  POST_HOSPITAL: ['Après hospitalisation', 'After hospital stay'],
  OTHER: ['Autre', 'Other'],
} as const satisfies Record<MonitoringProgram, Wording>;

const escalations = {
  never: ['Jamais', 'Never'],
  after1: '1',
  after2: '2',
  after3: '3',
  after5: '5',
} as const satisfies CodeOptions;

/** Only its reminders can still be missing then. */
const isCreated = (steps: unknown): boolean => jsonMapOrEmpty(steps).plan !== undefined;
const isNew = ({ steps }: { steps?: unknown }): boolean => !isCreated(steps);

const questions = [
  { kind: 'own', name: 'steps', view: null, read: isCreated },
  {
    kind: 'note',
    icon: <IcRoundCheck />,
    tone: 'teal',
    text: [
      'Le plan est enregistré et ne peut plus être modifié ici. Il manque encore ses rappels.',
      'The plan is saved and can no longer be changed here. Its reminders are still missing.',
    ],
    when: ({ steps }) => isCreated(steps),
  },
  {
    kind: 'select',
    name: 'program',
    label: 'Programme',
    options: monitoringProgramLabels,
    assumed: 'HYPERTENSION',
    when: isNew,
  },
  {
    kind: 'note',
    text: [
      'Le nouveau plan remplace celui que vous avez déjà pour ce programme : reprenez-y ce qui doit continuer.',
      'The new plan replaces the one that you have already for this programme: include what has to go on.',
    ],
    when: (answers) => isNew(answers) && answers.program !== 'OTHER',
  },
  { kind: 'text', name: 'title', label: ['Intitulé', 'Title'], required: true, most: 120, when: isNew },
  {
    kind: 'text',
    name: 'instructions',
    label: ['Consignes pour le patient', 'Instructions for the patient'],
    lines: 3,
    most: 2000,
    when: isNew,
  },
  {
    kind: 'section',
    icon: <IcOutlineAssignment />,
    title: ['Paramètres et fréquence attendue', 'Parameters and expected frequency'],
    items: [{ kind: 'own', name: 'items', view: <PlanItemsField name="items" />, read: planChoicesOf }],
    when: isNew,
  },
  {
    kind: 'section',
    icon: <IcOutlineAssignment />,
    title: ['Rappels des mesures oubliées', 'Reminders for missed readings'],
    items: [
      {
        kind: 'note',
        text: [
          'Envoyés seulement pour les paramètres avec horaires ou fréquence hebdomadaire. Jamais plus que le nombre fixé ici.',
          'Sent only for parameters with check times or a weekly frequency. Never more than the number set here.',
        ],
      },
      stepperQuestion({
        name: 'tolerance',
        label: ['Délai de tolérance (minutes)', 'Tolerance (minutes)'],
        start: 60,
        least: 15,
        most: 720,
        step: 15,
      }),
      stepperQuestion({
        name: 'reminders',
        label: ['Nombre de rappels', 'Number of reminders'],
        start: 2,
        least: 0,
        most: 5,
        step: 1,
      }),
      stepperQuestion({
        name: 'interval',
        label: ['Minutes entre deux rappels', 'Minutes between reminders'],
        start: 60,
        least: 30,
        most: 720,
        step: 30,
      }),
      { kind: 'consent', name: 'toPatient', label: ['Prévenir le patient', 'Notify the patient'] },
      {
        kind: 'consent',
        name: 'toRepresentatives',
        label: ['Prévenir les parents / tuteurs', 'Notify parents / guardians'],
      },
      {
        kind: 'consent',
        name: 'toCareTeam',
        label: ["Escalade à toute l'équipe de soins", 'Escalation to the whole care team'],
        note: ['Sinon, seulement à vous.', 'Otherwise only to you.'],
      },
      {
        kind: 'select',
        name: 'escalateAfter',
        label: ['Escalade après créneaux manqués', 'Escalate after missed slots'],
        options: escalations,
        assumed: 'never',
      },
    ],
  },
] as const satisfies Questions;

type NewPlan = MonitoringPlanProcedures['create_monitoring_plan']['params'];

interface MonitoringPlanEditorProps {
  patientId: string;
  label: string;
}

/** Asks for a plan in a sheet, which closes with true once it is saved. */
export function MonitoringPlanEditor({ patientId, label }: MonitoringPlanEditorProps) {
  const pickLocalized = usePickLocalized();
  const holders = useQueryClient();
  const plans = monitoringPlanStatusProvider(patientId);

  async function create(plan: NewPlan, createOnce: Sending['createOnce']): Promise<string> {
    const { id } = await createOnce(
      {
        list: plans,
        rowsOf: (rows) => rows,
        isSame: ({ title, instructions }, sent) =>
          title === sent.p_title && instructions === sent.p_instructions,
        create: async (sent: NewPlan) => ({ id: await callAppRpc('create_monitoring_plan', sent) }),
      },
      plan,
    );
    return id;
  }

  return (
    <FormDialog
      name="monitoring_plan"
      about={patientId}
      title={pickLocalized('Plan de surveillance', 'Monitoring plan')}
      subject={label}
      saveLabel={pickLocalized('Enregistrer le plan', 'Save the plan')}
      questions={questions}
      start={{ toPatient: true, toRepresentatives: true }}
      isReady={({ steps, title, items }) => steps || (title.length >= shortestNote && isPlanComplete(items))}
      save={async (answers, { steps, createOnce }) => {
        const { program, title, instructions } = answers;
        const p_plan = await steps.once('plan', null, () =>
          create(
            {
              p_patient: patientId,
              p_program: program ?? 'OTHER',
              p_title: title,
              p_items: planItemsOf(answers.items),
              p_instructions: instructions || null,
            },
            createOnce,
          ),
        );
        await callAppRpc('configure_monitoring_reminders', {
          p_plan,
          p_items: null,
          p_tolerance_minutes: answers.tolerance,
          p_max_reminders: answers.reminders,
          p_interval_minutes: answers.interval,
          p_notify_patient: answers.toPatient,
          p_notify_representatives: answers.toRepresentatives,
          p_notify_care_team: answers.toCareTeam,
          p_escalate_after: Number(answers.escalateAfter.replace('after', '')) || null,
        });
        void rereadMeasurements(holders, patientId);
        return true;
      }}
    >
      <PatientMonitoringPlans patientId={patientId} />
    </FormDialog>
  );
}
