import { useQuery, useQueryClient } from '@tanstack/react-query';
import { type ReactNode, useRef } from 'react';
import type { EnteredLabResult, OpenedLabItem } from '../../../../contract/laboratory';
import { workspaceAccessProvider } from '../../../core/account/workspace_access';
import { callAppRpc } from '../../../core/backend/backend';
import { toAppError } from '../../../core/errors/app_error';
import { type Explain, Refusal, refusalSentences } from '../../../core/errors/refusal';
import { FormDialog } from '../../../core/form/form_dialog';
import type { Questions } from '../../../core/form/form_item';
import { textOf } from '../../../core/form/text_answer';
import { usePickLocalized } from '../../../core/text/language';
import { useWording } from '../../../core/text/wording';
import { type NamedPatient, PatientLine } from '../../../core/ui/facts/patient_line';
import { EnteredValue } from './entered_value';
import { type EnteredResult, enteredResultsProvider } from './opened_order';
import { numberQuestion, proposedLimitsNote, writtenQuestion } from './result_fields';
import { ageGroupOf, keepLimits, limitsSentFor } from './sent_limits';

const report = writtenQuestion('text', ['Résultat ou compte rendu (texte)', 'Result or report (text)']);

const isBlank = (value: unknown): boolean => textOf(value).trim() === '';

const questions = [
  numberQuestion('value', ['Valeur numérique', 'Numeric value'], 'text'),
  report,
  proposedLimitsNote,
  { kind: 'text', name: 'unit', label: ['Unité', 'Unit'], autoComplete: 'off' },
  {
    kind: 'row',
    items: [
      numberQuestion('refLow', ['Réf. basse', 'Ref. low']),
      numberQuestion('refHigh', ['Réf. haute', 'Ref. high']),
    ],
  },
  {
    kind: 'row',
    items: [
      numberQuestion('critLow', ['Critique bas', 'Critical low']),
      numberQuestion('critHigh', ['Critique haut', 'Critical high']),
    ],
  },
  {
    kind: 'consent',
    name: 'noCritical',
    when: ({ value, critLow, critHigh }) => !isBlank(value) && isBlank(critLow) && isBlank(critHigh),
    required: true,
    label: [
      "Sans limites critiques\u00a0: cette valeur n'alertera personne, même si elle est dangereuse",
      'Without critical limits: this value will alert nobody, even if it is dangerous',
    ],
    missing: [
      'Écrivez une limite critique, ou cochez cette case.',
      'Enter a critical limit, or tick this box.',
    ],
  },
  {
    kind: 'note',
    text: [
      'Seuils de référence et critiques du laboratoire, sous sa responsabilité.',
      "The laboratory's reference and critical thresholds, under its responsibility.",
    ],
  },
] as const satisfies Questions;

/** What is seen on a picture is described. */
const imagingQuestions = [report] as const satisfies Questions;

const explainEntry = refusalSentences({
  FIELDS_MISSING: ['Écrivez une valeur ou un texte.', 'Enter a value or a text.'],
  VALUE_OUT_OF_PLAUSIBLE_RANGE: [
    'Une limite basse dépasse la limite haute : corrigez-la.',
    'A low limit is above the high one: correct it.',
  ],
  ALREADY_DECIDED: [
    "Un collègue a déjà saisi un résultat pour cet examen. Le vôtre n'est pas enregistré : fermez cette fenêtre pour voir le sien.",
    'A colleague has already entered a result for this test. Yours has not been saved: close this window to see theirs.',
  ],
});

const isOutside = (value: number | null, low: number | null, high: number | null): boolean =>
  value != null && ((low != null && value < low) || (high != null && value > high));

const isSame = (row: EnteredResult, sent: EnteredLabResult): boolean =>
  row.value_numeric === sent.p_value_numeric &&
  row.value_text === sent.p_value_text &&
  row.unit === sent.p_unit;

interface LabResultEntryDialogProps {
  item: OpenedLabItem;
  patient: NamedPatient;
  organisationId: string;
  /** The result that a new one corrects; none when it is the first. */
  replaced: EnteredResult | undefined;
  /** What has to be known before a value is entered. */
  children?: ReactNode;
  /** Something was sent: from then on the list may be old, whatever has become of it. */
  onSent: () => void;
}

/** What a laboratory has found in one test. The backend judges it by the limits that are sent with it. */
export function LabResultEntryDialog({
  item,
  patient,
  organisationId,
  replaced,
  onSent,
  children,
}: LabResultEntryDialogProps) {
  const holders = useQueryClient();
  const pickLocalized = usePickLocalized();
  const text = useWording();
  const { data: access } = useQuery(workspaceAccessProvider);
  const organisation = access?.organisations.find(({ orgId }) => orgId === organisationId);
  /** Nobody waits for the network with a value that can kill. */
  const isCritical = useRef(false);
  const explain: Explain = (failure) =>
    isCritical.current && toAppError(failure).kind === 'network'
      ? [
          'Connexion impossible, et cette valeur est critique\u00a0: téléphonez-la maintenant au médecin ou au service, puis enregistrez-la.',
          'Cannot connect, and this value is critical: phone it to the doctor or the ward now, then save it.',
        ]
      : explainEntry(failure);
  const frame = {
    name: 'lab result',
    about: item.item_id,
    title: item.test_name,
    saveLabel: pickLocalized('Enregistrer', 'Save'),
    explain,
    children: (
      <>
        <PatientLine patient={patient} />
        {children}
        {replaced && (
          <p>
            {pickLocalized('À corriger\u00a0: ', 'To correct: ')}
            <EnteredValue result={replaced} />
          </p>
        )}
      </>
    ),
  };
  const group = ageGroupOf(patient.patient_birth_year);
  const proposed = group && limitsSentFor(organisationId, item.test_name, group);
  const entryOf = (found: Partial<EnteredLabResult>): EnteredLabResult => ({
    p_item: item.item_id,
    p_org: organisationId,
    p_value_numeric: null,
    p_value_text: null,
    p_unit: null,
    p_reference_low: null,
    p_reference_high: null,
    p_critical_low: null,
    p_critical_high: null,
    ...found,
  });
  const creation = {
    list: enteredResultsProvider(item.item_id),
    rowsOf: (rows: EnteredResult[]) => rows,
    isSame,
    async create(entry: EnteredLabResult) {
      onSent();
      const [newest] = await holders.fetchQuery(enteredResultsProvider(item.item_id));
      if (newest?.id !== replaced?.id) throw new Refusal('ALREADY_DECIDED');
      return callAppRpc('record_lab_result', entry);
    },
  };
  if (organisation?.type === 'IMAGING_CENTER') {
    return (
      <FormDialog
        {...frame}
        questions={imagingQuestions}
        save={({ text: words }, { createOnce }) =>
          createOnce(creation, entryOf({ p_value_text: words || null }))
        }
      />
    );
  }
  return (
    <FormDialog
      {...frame}
      questions={questions}
      start={proposed ? { ...proposed, proposedFor: text(group.words) } : { unit: replaced?.unit ?? '' }}
      save={async ({ value, text: words, unit, refLow, refHigh, critLow, critHigh }, { createOnce }) => {
        isCritical.current = isOutside(value, critLow, critHigh);
        const saved = await createOnce(
          creation,
          entryOf({
            p_value_numeric: value,
            p_value_text: words || null,
            p_unit: unit || null,
            p_reference_low: refLow,
            p_reference_high: refHigh,
            p_critical_low: critLow,
            p_critical_high: critHigh,
          }),
        );
        const limits = { unit, refLow, refHigh, critLow, critHigh };
        if (group && value != null) keepLimits(organisationId, item.test_name, group, limits);
        return saved;
      }}
    />
  );
}
