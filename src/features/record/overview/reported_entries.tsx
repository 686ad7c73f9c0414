import type { AllergyRow, HospitalStayRow } from '../../../../contract/record/record';
import { readBackendClient } from '../../../core/backend/backend';
import type { JsonMap } from '../../../core/backend/json_map';
import type { DateQuestion, FormItem, TextQuestion } from '../../../core/form/form_item';
import type { Problems } from '../../../core/form/form_map';
import { textOf } from '../../../core/form/text_answer';
import { formatIsoDate, parseDateText } from '../../../core/text/dates';
import type { Wording } from '../../../core/text/wording';
import type { ReportedEntry } from './add_entry_dialog';
import { allergyCategories, historyCategories } from './record_words';

const shortest = 2;

const tooShort: Wording = ['Écrivez au moins deux caractères.', 'Write at least two characters.'];

const written = (name: string, label: Wording, lines = 1): TextQuestion => ({
  kind: 'text',
  name,
  label,
  lines,
  required: true,
  check: (text) => (text.trim().length < shortest ? tooShort : null),
});

const pastDay = (name: string, label: Wording, required = false): DateQuestion => ({
  kind: 'date',
  name,
  label,
  required,
  range: (today) => ({ first: '1901-01-01', last: formatIsoDate(today) }),
});

const trimmed = (value: unknown): string => textOf(value).trim();

/** What is left out has no column at all. */
const given = <Name extends string>(name: Name, value: string): { [Key in Name]?: string } =>
  (value === '' ? {} : { [name]: value }) as { [Key in Name]?: string };

/** The first moment of a local day. */
const startOf = (day: unknown): string => parseDateText(textOf(day))?.toISOString() ?? '';

const dischargeAfterAdmission: FormItem = {
  kind: 'own',
  view: null,
  problems: ({ admitted_on, discharged_on }): Problems =>
    textOf(discharged_on) !== '' && textOf(discharged_on) < textOf(admitted_on)
      ? { discharged_on: ["La sortie est avant l'entrée.", 'The discharge is before the admission.'] }
      : {},
};

export const hospitalStayEntry: ReportedEntry<HospitalStayRow> = {
  title: ['Ajouter une hospitalisation', 'Add a hospital stay'],
  items: [
    written('facility', ['Hôpital ou clinique', 'Hospital or clinic']),
    written('reason', ["Motif de l'hospitalisation", 'Reason for the stay'], 2),
    pastDay('admitted_on', ["Date d'entrée", 'Admission date'], true),
    pastDay('discharged_on', ['Date de sortie (facultatif)', 'Discharge date (optional)']),
    dischargeAfterAdmission,
  ],
  rowsOf: ({ hospitalizations }) => hospitalizations,
  isSame: (row, { reason, admitted_on }) =>
    row.reason === trimmed(reason) && Date.parse(row.admitted_at) === Date.parse(startOf(admitted_on)),
  async insert(patient_id, { facility, reason, admitted_on, discharged_on }) {
    const { rest } = await readBackendClient();
    await rest
      .from('hospitalizations')
      .insert({
        patient_id,
        facility_name: trimmed(facility),
        reason: trimmed(reason),
        admitted_at: startOf(admitted_on),
        ...given('discharged_at', startOf(discharged_on)),
      })
      .throwOnError();
  },
};

export const allergyEntry: ReportedEntry<AllergyRow> = {
  title: ['Ajouter une allergie', 'Add an allergy'],
  known: { category: 'MEDICATION' },
  items: [
    written('substance', ['Substance ou médicament', 'Substance or medicine']),
    {
      kind: 'select',
      name: 'category',
      label: ['Catégorie', 'Category'],
      options: allergyCategories.options,
    },
    { kind: 'text', name: 'reaction', label: ['Réaction (facultatif)', 'Reaction (optional)'] },
  ],
  rowsOf: ({ allergies }) => allergies,
  isSame: (row, { substance, category }) =>
    row.substance === trimmed(substance) && row.category === textOf(category),
  async insert(patient_id, { substance, category, reaction }) {
    const { rest } = await readBackendClient();
    await rest
      .from('allergies')
      .insert({
        patient_id,
        substance: trimmed(substance),
        category: textOf(category),
        ...given('reaction', trimmed(reaction)),
      })
      .throwOnError();
  },
};

async function insertHistoryItem(patient_id: string, { category, description, start_date }: JsonMap) {
  const { rest } = await readBackendClient();
  await rest
    .from('medical_history')
    .insert({
      patient_id,
      category: textOf(category),
      description: trimmed(description),
      ...given('start_date', textOf(start_date)),
    })
    .throwOnError();
}

const since = pastDay('start_date', ['Depuis quand ? (facultatif)', 'Since when? (optional)']);

export const conditionEntry: ReportedEntry<{ label: string }> = {
  title: ['Ajouter une maladie', 'Add a condition'],
  known: { category: 'CHRONIC_CONDITION' },
  items: [
    written(
      'description',
      ['Maladie (ex. : diabète, hypertension)', 'Condition (e.g. diabetes, hypertension)'],
      3,
    ),
    since,
  ],
  rowsOf: ({ conditions }) => conditions,
  isSame: ({ label }, { description }) => label === trimmed(description),
  insert: insertHistoryItem,
};

const { CHRONIC_CONDITION: _condition, ...otherCategories } = historyCategories.options;

export const historyEntry: ReportedEntry<{ label: string; category: string }> = {
  title: ['Ajouter un antécédent', 'Add a history item'],
  known: { category: 'SURGICAL' },
  items: [
    { kind: 'select', name: 'category', label: ['Catégorie', 'Category'], options: otherCategories },
    written('description', 'Description', 3),
    since,
  ],
  rowsOf: ({ history }) => history,
  isSame: (row, { category, description }) =>
    row.category === textOf(category) && row.label === trimmed(description),
  insert: insertHistoryItem,
};
