import { readBackendClient } from '../../../core/backend/backend';
import { dayOf } from '../../../core/form/day_answer';
import type { DateQuestion, Questions, TextQuestion } from '../../../core/form/form_item';
import { formatIsoDate } from '../../../core/text/dates';
import type { Wording } from '../../../core/text/wording';
import type { ReportedEntry } from './add_entry_dialog';
import { allergyCategories, historyCategories } from './record_words';

const shortest = 2;

const tooShort: Wording = ['Écrivez au moins deux caractères.', 'Write at least two characters.'];

const written = <Name extends string>(name: Name, label: Wording, lines = 1) =>
  ({
    kind: 'text',
    name,
    label,
    lines,
    required: true,
    check: (text) => (text.trim().length < shortest ? tooShort : null),
  }) as const satisfies TextQuestion;

const pastDay = <Name extends string>(name: Name, label: Wording) =>
  ({
    kind: 'date',
    name,
    label,
    range: (today) => ({ first: '1901-01-01', last: formatIsoDate(today) }),
  }) as const satisfies DateQuestion;

/** The moment of a day at which it is that day everywhere in the country. */
const noonOf = (day: string): string => `${day}T12:00:00.000Z`;

const reported = <const Table extends Questions, Row>(entry: ReportedEntry<Table, Row>) => entry;

export const hospitalStayEntry = reported({
  name: 'hospital_stay',
  title: ['Ajouter une hospitalisation', 'Add a hospital stay'],
  questions: [
    written('facility', ['Hôpital ou clinique', 'Hospital or clinic']),
    written('reason', ["Motif de l'hospitalisation", 'Reason for the stay'], 2),
    { ...pastDay('admitted_on', ["Date d'entrée", 'Admission date']), required: true },
    {
      ...pastDay('discharged_on', ['Date de sortie (facultatif)', 'Discharge date (optional)']),
      check: (day, { admitted_on }) =>
        day < dayOf(admitted_on)
          ? ["La sortie est avant l'entrée.", 'The discharge is before the admission.']
          : null,
    },
  ],
  rowsOf: ({ hospitalizations }) => hospitalizations,
  isSame: (row, { reason, admitted_on }) =>
    row.reason === reason && Date.parse(row.admitted_at) === Date.parse(noonOf(admitted_on)),
  async insert(patient_id, { facility, reason, admitted_on, discharged_on }) {
    const { rest } = await readBackendClient();
    await rest
      .from('hospitalizations')
      .insert({
        patient_id,
        facility_name: facility,
        reason,
        admitted_at: noonOf(admitted_on),
        ...(discharged_on && { discharged_at: noonOf(discharged_on) }),
      })
      .throwOnError();
  },
});

export const allergyEntry = reported({
  name: 'allergy',
  title: ['Ajouter une allergie', 'Add an allergy'],
  questions: [
    written('substance', ['Substance ou médicament', 'Substance or medicine']),
    {
      kind: 'select',
      name: 'category',
      label: ['Catégorie', 'Category'],
      options: allergyCategories.options,
      assumed: 'MEDICATION',
    },
    { kind: 'text', name: 'reaction', label: ['Réaction (facultatif)', 'Reaction (optional)'] },
  ],
  rowsOf: ({ allergies }) => allergies,
  isSame: (row, { substance, category }) => row.substance === substance && row.category === category,
  async insert(patient_id, { substance, category, reaction }) {
    const { rest } = await readBackendClient();
    await rest
      .from('allergies')
      .insert({ patient_id, substance, category, ...(reaction && { reaction }) })
      .throwOnError();
  },
});

interface HistoryItem {
  category: string;
  description: string;
  start_date: string | null;
}

async function insertHistoryItem(patient_id: string, { category, description, start_date }: HistoryItem) {
  const { rest } = await readBackendClient();
  await rest
    .from('medical_history')
    .insert({ patient_id, category, description, ...(start_date && { start_date }) })
    .throwOnError();
}

const since = pastDay('start_date', ['Depuis quand ? (facultatif)', 'Since when? (optional)']);

export const conditionEntry = reported({
  name: 'condition',
  title: ['Ajouter une maladie', 'Add a condition'],
  questions: [
    written(
      'description',
      ['Maladie (ex. : diabète, hypertension)', 'Condition (e.g. diabetes, hypertension)'],
      3,
    ),
    since,
  ],
  rowsOf: ({ conditions }) => conditions,
  isSame: ({ label }, { description }) => label === description,
  insert: (patientId, answers) => insertHistoryItem(patientId, { ...answers, category: 'CHRONIC_CONDITION' }),
});

const { CHRONIC_CONDITION: _condition, ...otherCategories } = historyCategories.options;

export const historyEntry = reported({
  name: 'medical_history',
  title: ['Ajouter un antécédent', 'Add a history item'],
  questions: [
    {
      kind: 'select',
      name: 'category',
      label: ['Catégorie', 'Category'],
      options: otherCategories,
      assumed: 'SURGICAL',
    },
    written('description', 'Description', 3),
    since,
  ],
  rowsOf: ({ history }) => history,
  isSame: (row, { category, description }) => row.category === category && row.label === description,
  insert: insertHistoryItem,
});
