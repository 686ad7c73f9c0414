import type {
  PrescriptionFindingCode,
  PrescriptionFindingRow,
  WrittenItem,
} from '../../contract/pharmacy/prescribing';
import { mayPrescribe } from '../account/professions';
import type { Caller } from '../engine/caller';
import { mustBeHours } from '../engine/days';
import { Refusal } from '../engine/refusal';
import type { Tables } from '../tables';
import { allergiesAgainst, currentTreatments, haveSameIngredient } from './ingredients';

/** What only doctors of one specialty may prescribe, by class. */
const reserved: Record<string, string> = { Anticancéreux: 'ONCOLOGY' };

/** Ten years: each of its doses is counted when a treatment begins. */
const longestTreatment = 3650;

/** Stops what can't become a prescription at all, whoever wants to sign it. */
export function mustBePrescribable(caller: Caller, tables: Tables, patientId: string, items: WrittenItem[]) {
  if (!mayPrescribe(caller, tables)) throw new Refusal('PRESCRIBER_NOT_AUTHORIZED', 403);
  caller.mustCareFor(patientId);
  const chosen = items.flatMap(({ catalog_id }) => catalog_id ?? []);
  if (new Set(chosen).size < chosen.length) throw new Refusal('DUPLICATE_ITEM');
  for (const { catalog_id, off_catalog_reason, form, dose_times, duration_days = 1 } of items) {
    mustBeHours(dose_times);
    if (!(duration_days > 0 && duration_days <= longestTreatment))
      throw new Refusal('VALUE_OUT_OF_PLAUSIBLE_RANGE');
    if (catalog_id === undefined) {
      if (!off_catalog_reason?.trim()) throw new Refusal('OFF_CATALOG_REASON_REQUIRED');
      continue;
    }
    const product = tables.medicineProducts.get(catalog_id);
    if (!product) throw new Refusal('CATALOG_ITEM_NOT_FOUND');
    if (product.form && form !== product.form) throw new Refusal('ROUTE_FORM_MISMATCH');
    const specialty = reserved[product.therapeuticClass ?? ''];
    if (specialty && tables.professionals.get(caller.userId)?.specialtyCode !== specialty)
      throw new Refusal('PRESCRIBER_SCOPE_EXCEEDED', 403);
  }
}

const gravity: PrescriptionFindingRow['level'][] = ['ERROR', 'ALERT', 'INFO'];

/** What the prescriber should know before she signs, the gravest first. */
export function findingsIn(
  tables: Tables,
  patientId: string,
  items: WrittenItem[],
  isEnglish: boolean,
): PrescriptionFindingRow[] {
  const treatments = currentTreatments(tables, patientId);
  const products = items.map(({ catalog_id }) => tables.medicineProducts.get(catalog_id));
  const names = items.map(({ medication_name }, index) => products[index]?.dci ?? medication_name);
  const found = items.flatMap((item, index) => {
    const product = products[index];
    const line = index + 1;
    const findings: PrescriptionFindingRow[] = [];
    const add = (
      level: PrescriptionFindingRow['level'],
      code: PrescriptionFindingCode,
      detail: string | null = null,
    ) => findings.push({ line, code, detail, level });

    if (product && product.kind !== 'MEDICINE') add('ERROR', 'NOT_A_MEDICINE', product.kind);
    if (!item.dose_text || !item.frequency_text || !(item.quantity > 0))
      add('ERROR', 'MISSING_CLINICAL_FIELDS');
    const named = names[index] ?? '';
    for (const { substance } of allergiesAgainst(tables, patientId, `${item.medication_name} ${named}`))
      add('ALERT', 'KNOWN_ALLERGY', substance);
    const isLike = (other: string) => haveSameIngredient(tables, named, other);
    if (names.slice(0, index).some(isLike)) add('ALERT', 'SAME_ACTIVE_INGREDIENT', named);
    if (treatments.some(({ medicationName }) => isLike(medicationName))) {
      const current = isEnglish ? 'current treatment' : 'traitement en cours';
      add('ALERT', 'SAME_ACTIVE_INGREDIENT', `${named}, ${current}`);
    }
    if (product?.rdcStatus === 'AMM_EXPIRED') add('ALERT', 'AMM_EXPIRED', product.rdcAmmExpiresOn);
    if (!product) add('INFO', 'OFF_CATALOG');
    return findings;
  });
  return found.sort((one, other) => gravity.indexOf(one.level) - gravity.indexOf(other.level));
}
