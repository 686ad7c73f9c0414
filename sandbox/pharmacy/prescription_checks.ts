import type { PrescriptionFindingRow, WrittenItem } from '../../contract/pharmacy/prescribing';
import { mayPrescribe } from '../account/professions';
import type { Caller } from '../engine/caller';
import { Refusal } from '../engine/refusal';
import { plainText } from '../geo/zones/plain_text';
import { allergiesLike } from '../record/allergies';
import { isTakenNow } from '../record/running_treatment';
import type { Tables } from '../tables';

/** What only doctors of one specialty may prescribe, by class. */
const reserved: Record<string, string> = { Anticancéreux: 'ONCOLOGY' };

/** Stops what can't become a prescription at all, whoever wants to sign it. */
export function mustBePrescribable(caller: Caller, tables: Tables, patientId: string, items: WrittenItem[]) {
  if (!mayPrescribe(caller, tables)) throw new Refusal('PRESCRIBER_NOT_AUTHORIZED', 403);
  caller.mustCareFor(patientId);
  const chosen = items.flatMap(({ catalog_id }) => catalog_id ?? []);
  if (new Set(chosen).size < chosen.length) throw new Refusal('DUPLICATE_ITEM');
  for (const { catalog_id, off_catalog_reason, form } of items) {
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

const gravity = ['ERROR', 'ALERT', 'INFO'];

/** What the prescriber should know before she signs, the gravest first. */
export function findingsIn(
  tables: Tables,
  patientId: string,
  items: WrittenItem[],
  isEnglish: boolean,
): PrescriptionFindingRow[] {
  const treatments = tables.medicationPlans
    .where((plan) => plan.patientId === patientId && isTakenNow(plan))
    .map(({ medicationName }) => plainText(medicationName));
  const products = items.map(({ catalog_id }) => tables.medicineProducts.get(catalog_id));
  const ingredients = items.map(({ medication_name }, index) => products[index]?.dci ?? medication_name);
  const found = items.flatMap((item, index) => {
    const product = products[index];
    const line = index + 1;
    const findings: PrescriptionFindingRow[] = [];
    const add = (level: string, code: string, detail: string | null = null) =>
      findings.push({ line, code, detail, level });

    if (product && product.kind !== 'MEDICINE') add('ERROR', 'NOT_A_MEDICINE', product.kind);
    if (!item.dose_text || !item.frequency_text || !(item.quantity > 0))
      add('ERROR', 'MISSING_CLINICAL_FIELDS');
    const name = [item.medication_name, product?.dci, product?.therapeuticClass].join(' ');
    for (const { substance } of allergiesLike(tables, patientId, name))
      add('ALERT', 'KNOWN_ALLERGY', substance);
    const named = ingredients[index] ?? '';
    const ingredient = plainText(named);
    if (ingredient && ingredients.slice(0, index).some((other) => plainText(other) === ingredient))
      add('ALERT', 'SAME_ACTIVE_INGREDIENT', named);
    if (ingredient && treatments.some((name) => name.includes(ingredient))) {
      const current = isEnglish ? 'current treatment' : 'traitement en cours';
      add('ALERT', 'SAME_ACTIVE_INGREDIENT', `${named}, ${current}`);
    }
    if (product?.rdcStatus === 'AMM_EXPIRED') add('ALERT', 'AMM_EXPIRED', product.rdcAmmExpiresOn);
    if (!product) add('INFO', 'OFF_CATALOG');
    return findings;
  });
  return found.sort((one, other) => gravity.indexOf(one.level) - gravity.indexOf(other.level));
}
