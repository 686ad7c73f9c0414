import { plainText } from '../geo/zones/plain_text';
import { allergiesLike } from '../record/allergies';
import { isTakenNow } from '../record/running_treatment';
import type { Tables } from '../tables';
import type { MedicationPlan, MedicineProduct } from './tables';

/** What the registry knows by a name, be it a brand's or an ingredient's; the longest one that it holds counts. */
function knownAs({ medicineProducts }: Tables, name: string): Readonly<MedicineProduct> | undefined {
  const said = ` ${plainText(name)} `;
  const lengthIn = (word: string | null) => {
    const plain = plainText(word ?? '');
    return plain && said.includes(` ${plain} `) ? plain.length : 0;
  };
  const rank = ({ dci, brandName }: MedicineProduct) => Math.max(lengthIn(dci), lengthIn(brandName));
  return medicineProducts
    .where((product) => product.kind === 'MEDICINE' && rank(product) > 0)
    .sort((one, other) => rank(other) - rank(one))[0];
}

/** The active ingredients behind a name; where nobody knows them, the name itself. */
export const ingredientsOf = (tables: Tables, name: string): string[] =>
  (knownAs(tables, name)?.dci ?? name).split('+').map(plainText).filter(Boolean);

export const haveSameIngredient = (tables: Tables, one: string, other: string): boolean => {
  const known = ingredientsOf(tables, other);
  return ingredientsOf(tables, one).some((ingredient) => known.includes(ingredient));
};

/** What a medicine is given for: "Antibiotique" of "Antibiotique, pénicilline". */
const purposeOf = (tables: Tables, name: string) => knownAs(tables, name)?.therapeuticClass?.split(',')[0];

/** Whether a medicine may have been chosen in place of another one. */
export function mayStandFor(tables: Tables, name: string, missing: string): boolean {
  const purpose = purposeOf(tables, missing);
  return purpose !== undefined && purposeOf(tables, name) === purpose;
}

/** The known allergies that speak against a medicine, by its name, its ingredients or its class. */
export function allergiesAgainst(tables: Tables, patientId: string, name: string) {
  const known = knownAs(tables, name);
  return allergiesLike(tables, patientId, [name, known?.dci, known?.therapeuticClass].join(' '));
}

export const currentTreatments = (tables: Tables, patientId: string): Readonly<MedicationPlan>[] =>
  tables.medicationPlans.where((plan) => plan.patientId === patientId && isTakenNow(plan));
