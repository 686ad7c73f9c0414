import type { WrittenItem } from '../../../../contract/pharmacy/prescribing';
import type { MedicineRow } from '../../../../contract/pharmacy/registry';
import { Refusal } from '../../../core/errors/refusal';
import { missingAnswer } from '../../../core/form/form_problems';
import type { PickLocalized } from '../../../core/text/language';
import { parseDecimalField, parseWholeField } from '../../../core/text/numbers';
import { type Wording, wordingText } from '../../../core/text/wording';
import { unclearNumber } from '../../../core/text/written_number';
import { writeFrequency } from '../frequency';

/** One medicine as it is being written: texts as they were typed. */
export interface PrescriptionLineDraft {
  /** The product chosen in the registry; without one the medicine is written by hand, with a reason. */
  catalogueItem: MedicineRow | null;
  medicationName: string;
  strength: string;
  form: string;
  offCatalogueReason: string;
  doseText: string;
  timesPerDay: number;
  /** "08:00" */
  doseTimes: string[];
  instructions: string;
  durationDays: string;
  quantity: string;
  quantityUnit: string;
}

const formatDoseTime = (hour: number): string => `${String(hour).padStart(2, '0')}:00`;

const usualHours: Record<number, number[]> = { 1: [8], 2: [8, 20], 3: [8, 14, 20], 4: [7, 12, 17, 22] };

/** Spread over the time in which people are awake. */
export const defaultDoseTimes = (count: number): string[] =>
  (
    usualHours[count] ??
    Array.from({ length: count }, (_, index) => 6 + Math.trunc((16 * index) / (count - 1)))
  ).map(formatDoseTime);

export const createPrescriptionLineDraft = (): PrescriptionLineDraft => ({
  catalogueItem: null,
  medicationName: '',
  strength: '',
  form: '',
  offCatalogueReason: '',
  doseText: '',
  timesPerDay: 1,
  doseTimes: defaultDoseTimes(1),
  instructions: '',
  durationDays: '',
  quantity: '',
  quantityUnit: '',
});

type NamedByProduct = Pick<PrescriptionLineDraft, 'catalogueItem' | 'medicationName' | 'strength' | 'form'>;

/** What a product of the registry writes into a line; with none it is emptied again. */
export function namedBy(product: MedicineRow | null): NamedByProduct {
  const { dci, brand_name: brand, strength, form } = product ?? {};
  const name = dci && brand && dci !== brand ? `${dci} (${brand})` : (dci ?? brand ?? '');
  return { catalogueItem: product, medicationName: name, strength: strength ?? '', form: form ?? '' };
}

/** The line as the backend gets it, once nothing is wrong with it. */
export function toPrescriptionItem(pickLocalized: PickLocalized, line: PrescriptionLineDraft): WrittenItem {
  const { timesPerDay, doseTimes } = line;
  const durationDays = parseWholeField(line.durationDays);
  const quantity = parseDecimalField(line.quantity);
  if (quantity == null) throw new Refusal('VALUE_OUT_OF_PLAUSIBLE_RANGE');
  return {
    ...(line.catalogueItem
      ? { catalog_id: line.catalogueItem.id }
      : { off_catalog_reason: line.offCatalogueReason.trim() }),
    require_catalog: true,
    medication_name: line.medicationName.trim(),
    strength: line.strength.trim(),
    form: line.form.trim(),
    dose_text: line.doseText.trim(),
    frequency_text: wordingText(
      pickLocalized,
      writeFrequency(timesPerDay, doseTimes, line.instructions.trim()),
    ),
    times_per_day: timesPerDay,
    dose_times: doseTimes,
    ...(durationDays != null && { duration_days: durationDays }),
    quantity,
    quantity_unit: line.quantityUnit.trim(),
  };
}

type TextName = {
  [Name in keyof PrescriptionLineDraft]: PrescriptionLineDraft[Name] extends string ? Name : never;
}[keyof PrescriptionLineDraft];

const required: TextName[] = ['medicationName', 'strength', 'form', 'doseText', 'quantity', 'quantityUnit'];

const notZero: Wording = ['Écrivez un nombre supérieur à 0.', 'Enter a number above 0.'];

/** What is missing or can't be read, by the name of the field. */
export function lineProblems(line: PrescriptionLineDraft): Partial<Record<TextName, Wording>> {
  const asked: TextName[] = line.catalogueItem ? required : [...required, 'offCatalogueReason'];
  const missing = asked.filter((name) => line[name].trim() === '');
  const quantity =
    unclearNumber(line.quantity) ?? (Number(parseDecimalField(line.quantity)) > 0 ? null : notZero);
  return {
    ...(quantity && { quantity }),
    ...(parseWholeField(line.durationDays) === 0 && { durationDays: notZero }),
    ...Object.fromEntries(missing.map((name) => [name, missingAnswer])),
  };
}

/** The lines in a few words, for the AI. */
export const prescriptionAiContext = (lines: readonly PrescriptionLineDraft[]): string =>
  lines
    .filter(({ medicationName }) => medicationName.trim() !== '')
    .map(({ medicationName, strength, form, doseText, timesPerDay, durationDays }) =>
      [
        medicationName,
        strength,
        form,
        doseText,
        `${timesPerDay}x/j`,
        durationDays.trim() && `${durationDays.trim()} j`,
      ]
        .map((piece) => piece.trim())
        .filter(Boolean)
        .join(' '),
    )
    .join(' ; ');
