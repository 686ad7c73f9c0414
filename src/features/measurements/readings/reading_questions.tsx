import IcOutlineInfo from '~icons/ic/outline-info';
import IcRoundStraighten from '~icons/ic/round-straighten';
import {
  isMeasurementType,
  type MeasurementTypeCode,
  measurementTypes,
} from '../../../../contract/measurements/measurement_types';
import type { JsonMap } from '../../../core/backend/json_map';
import { useFormResult } from '../../../core/form/form_field';
import type { CodeOptions, Questions, TextQuestion } from '../../../core/form/form_item';
import { textOf } from '../../../core/form/text_answer';
import { usePickLocalized } from '../../../core/text/language';
import { parseDecimalField } from '../../../core/text/numbers';
import type { Wording } from '../../../core/text/wording';
import { ListRow } from '../../../core/ui/lists/list_row';
import { manualMeasurementTypes } from './measurement_types';
import { preferredUnit, unitsOf } from './preferred_unit';

const isOf =
  (...types: MeasurementTypeCode[]) =>
  ({ type }: JsonMap): boolean =>
    types.some((each) => each === type);

/** The unit that is chosen for the type that is chosen. */
export function chosenUnit({ type, unit }: JsonMap): string {
  const code = textOf(type);
  if (!isMeasurementType(code)) return '';
  return unitsOf(code).find((each) => each === unit) ?? preferredUnit(code);
}

const wholePainScore = (text: string): Wording | null => {
  const score = parseDecimalField(text);
  return score !== null && Number.isInteger(score) && score >= 0 && score <= 10
    ? null
    : ['Entrez un nombre entier de 0 à 10.', 'Enter a whole number from 0 to 10.'];
};

const names: Partial<Record<MeasurementTypeCode, Wording>> = {
  BLOOD_PRESSURE: ['Systolique (chiffre du haut)', 'Systolic (top number)'],
};

/** The same field for each type, with the unit behind it. */
const valueFields = manualMeasurementTypes.flatMap((type) =>
  unitsOf(type).map(
    (unit) =>
      ({
        kind: 'decimal' as const,
        name: 'value' as const,
        label: names[type] ?? ['Valeur', 'Value'],
        unit,
        required: true as const,
        when: (values: JsonMap) => values.type === type && chosenUnit(values) === unit,
        ...(type === 'PAIN_SCORE' && { check: wholePainScore }),
      }) satisfies TextQuestion & { when: unknown },
  ),
);

const typeNames = Object.fromEntries(
  manualMeasurementTypes.map((type) => [type, measurementTypes[type].name]),
) as CodeOptions & Record<MeasurementTypeCode, Wording>;

function UnitLine() {
  const pickLocalized = usePickLocalized();
  const unit = useFormResult(chosenUnit);
  return <ListRow leading={<IcRoundStraighten />} title={`${pickLocalized('Unité', 'Unit')} : ${unit}`} />;
}

/** What somebody tells of a reading that she has taken with an instrument of her own. */
export const readingQuestions = [
  {
    kind: 'select',
    name: 'type',
    label: ['Type de mesure', 'Reading type'],
    options: typeNames,
    required: true,
  },
  {
    kind: 'note',
    icon: <IcOutlineInfo />,
    text: [
      'Recopiez la lecture de votre tensiomètre. Le téléphone ne mesure pas la tension artérielle.',
      'Copy the reading from your blood pressure monitor. The phone does not measure blood pressure.',
    ],
    when: isOf('BLOOD_PRESSURE'),
  },
  {
    kind: 'note',
    icon: <IcOutlineInfo />,
    text: [
      "Le téléphone ne peut pas mesurer la tension de l'œil. Saisissez la valeur lue sur un tonomètre (mesure faite par un professionnel ou un appareil dédié), un œil à la fois.",
      'A phone cannot measure eye pressure. Enter the value read on a tonometer (measured by a professional or a dedicated device), one eye at a time.',
    ],
    when: isOf('INTRAOCULAR_PRESSURE'),
  },
  {
    kind: 'select',
    name: 'eye',
    label: ['Œil', 'Eye'],
    look: 'segments',
    options: { RIGHT: ['Œil droit', 'Right eye'], LEFT: ['Œil gauche', 'Left eye'] },
    assumed: 'RIGHT',
    when: isOf('INTRAOCULAR_PRESSURE'),
  },
  {
    kind: 'select',
    name: 'unit',
    label: ['Unité', 'Unit'],
    look: 'segments',
    options: { 'mmol/L': 'mmol/L', 'mg/dL': 'mg/dL' },
    when: isOf('BLOOD_GLUCOSE'),
  },
  ...valueFields,
  {
    kind: 'decimal',
    name: 'diastolic',
    label: ['Diastolique (chiffre du bas)', 'Diastolic (bottom number)'],
    unit: 'mmHg',
    required: true,
    when: isOf('BLOOD_PRESSURE'),
  },
  { kind: 'own', view: <UnitLine /> },
  {
    kind: 'consent',
    name: 'fasting',
    label: ['À jeun', 'Fasting'],
    when: isOf('BLOOD_GLUCOSE'),
  },
] as const satisfies Questions;
