import { queryOptions } from '@tanstack/react-query';
import type { MedicationPlanRow } from '../../../../contract/pharmacy/my_medicines';
import type { MedicineRow } from '../../../../contract/pharmacy/registry';
import { callAppRpc } from '../../../core/backend/backend';
import { foldForSearch } from '../../../core/text/fold_for_search';
import { withoutBrand } from '../without_brand';
import { isRenewal } from './treatment_day';

/** Medicines that hold the same ingredient under names of their own. */
export interface SameIngredient {
  ingredient: string;
  names: string[];
}

/** What the registry says of the product that is really meant, or else the name itself. */
function ingredientsOf(name: string, found: readonly Pick<MedicineRow, 'dci' | 'brand_name'>[]): string[] {
  const said = foldForSearch(name);
  const isMeant = (word: string | null) => word != null && said.includes(foldForSearch(word));
  const product = found.find(({ dci, brand_name }) => isMeant(dci) || isMeant(brand_name));
  return (product?.dci ?? withoutBrand(name)).split('+').map((part) => part.trim());
}

type Known = readonly (readonly [name: string, found: Parameters<typeof ingredientsOf>[1]])[];

export function findSameIngredients(known: Known): SameIngredient[] {
  const byIngredient = new Map<string, SameIngredient>();
  for (const [name, found] of known) {
    for (const ingredient of ingredientsOf(name, found)) {
      const key = foldForSearch(ingredient);
      const same = byIngredient.get(key) ?? { ingredient, names: [] };
      byIngredient.set(key, { ...same, names: [...same.names, name] });
    }
  }
  return [...byIngredient.values()].filter(({ names }) => names.length > 1);
}

/** The medicines that somebody takes at the same time. */
export const namesTaken = (plans: readonly MedicationPlanRow[]): string[] =>
  plans
    .filter((plan) => plan.status === 'ACTIVE' && !isRenewal(plan, plans))
    .map((plan) => plan.medication_name);

/** What the registry finds under a name. Many patients of a ward take the same. */
const productsProvider = (name: string) =>
  queryOptions({
    queryKey: ['products_named', name],
    staleTime: Number.POSITIVE_INFINITY,
    gcTime: Number.POSITIVE_INFINITY,
    async queryFn() {
      const narrowed = { p_form: null, p_kind: null, p_class: null, p_only_valid: false };
      const asked = { p_q: withoutBrand(name), ...narrowed, p_limit: 5, p_offset: 0 };
      return (await callAppRpc('medicine_search', asked))?.items ?? [];
    },
  });

/** Which of somebody's medicines the registry knows to be the same. */
export const sameIngredientsProvider = (names: readonly string[]) =>
  queryOptions({
    queryKey: ['same_ingredients', ...names],
    enabled: names.length > 1,
    queryFn: async ({ client }) =>
      findSameIngredients(
        await Promise.all(
          names.map(async (name) => {
            // Without a network the names themselves still tell.
            const found = await client.ensureQueryData(productsProvider(name)).catch(() => []);
            return [name, found] as const;
          }),
        ),
      ),
  });
