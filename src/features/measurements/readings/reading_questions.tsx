import IcOutlineInfo from '~icons/ic/outline-info';
import IcRoundStraighten from '~icons/ic/round-straighten';
import {
  isMeasurementType,
  type MeasurementTypeCode,
  measurementTypes,
} from '../../../../contract/measurements/measurement_types';
import type { JsonMap } from '../../../core/backend/json_map';
import { useFormResult } from '../../../core/form/form_field';
import type { CodeOptions, Questions } from '../../../core/form/form_item';
import { textOf } from '../../../core/form/text_answer';
import { preferredUnit, unitsOf } from '../../../core/patient/preferred_unit';
import { inUnits, pressure, vital } from '../../../core/patient/vital_questions';
import { usePickLocalized } from '../../../core/text/language';
import type { Wording } from '../../../core/text/wording';
import { labelled } from '../../../core/text/wording';
import { ListRow } from '../../../core/ui/lists/list_row';
import { manualMeasurementTypes } from './measurement_types';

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

const [systolic, diastolic] = pressure(
  ['value', 'diastolic'],
  [
    ['Systolique (chiffre du haut)', 'Systolic (top number)'],
    ['Diastolique (chiffre du bas)', 'Diastolic (bottom number)'],
  ],
  { required: true, when: isOf('BLOOD_PRESSURE') },
);

const [glucoseUnit, ...glucose] = inUnits('value', 'unit', 'BLOOD_GLUCOSE', {
  label: ['Valeur', 'Value'],
  required: true,
  when: isOf('BLOOD_GLUCOSE'),
});

/** The same field for each type, with the unit behind it. */
const valueFields = manualMeasurementTypes
  .filter((type) => type !== 'BLOOD_PRESSURE' && type !== 'BLOOD_GLUCOSE')
  .map((type) => vital('value', type, { label: ['Valeur', 'Value'], required: true, when: isOf(type) }));

const typeNames = Object.fromEntries(
  manualMeasurementTypes.map((type) => [type, measurementTypes[type].name]),
) as CodeOptions & Record<MeasurementTypeCode, Wording>;

function UnitLine() {
  const pickLocalized = usePickLocalized();
  const unit = useFormResult(chosenUnit);
  return <ListRow leading={<IcRoundStraighten />} title={labelled(pickLocalized, ['Unité', 'Unit'], unit)} />;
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
  glucoseUnit,
  ...glucose,
  systolic,
  diastolic,
  ...valueFields,
  { kind: 'own', view: <UnitLine /> },
  {
    kind: 'consent',
    name: 'fasting',
    label: ['À jeun', 'Fasting'],
    when: isOf('BLOOD_GLUCOSE'),
  },
] as const satisfies Questions;
