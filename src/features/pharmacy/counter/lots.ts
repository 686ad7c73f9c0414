import type { OpenedPrescriptionItem } from '../../../../contract/pharmacy/counter';
import { readBackendClient } from '../../../core/backend/backend';
import { localNow } from '../../../core/state/server_clock';
import { dayFrom, formatIsoDate } from '../../../core/text/dates';
import { foldForSearch } from '../../../core/text/fold_for_search';
import { withoutBrand } from '../without_brand';

async function readProducts(organisationId: string, medicineName: string) {
  const { rest } = await readBackendClient();
  const { data } = await rest
    .from('pharmacy_products')
    .select('id, name, strength, form, inventory_lots(id, lot_number, expires_on, quantity)')
    .eq('org_id', organisationId)
    .eq('active', true)
    .ilike('dci', `%${withoutWildcards(medicineName)}%`)
    .throwOnError();
  return data;
}

type ProductWithLots = Awaited<ReturnType<typeof readProducts>>[number];

/** A lot that can be sold, with the product that it holds. */
export interface LotCandidate {
  product: Pick<ProductWithLots, 'id' | 'name' | 'strength' | 'form'>;
  lot: ProductWithLots['inventory_lots'][number];
}

type Prescribed = Pick<OpenedPrescriptionItem, 'medication_name' | 'strength' | 'form'>;

const plain = (text: string | null): string => foldForSearch(text ?? '').replace(/\s/g, '');

/** Whether a lot holds what was prescribed, and not the same medicine in another strength or form. */
export const isAsPrescribed = ({ product }: LotCandidate, { strength, form }: Prescribed): boolean =>
  plain(product.strength) === plain(strength) && plain(product.form) === plain(form);

/** How many lots one chooses from at a glance. */
export const fewLots = 5;

/** The first lots that hold what was typed, and the chosen one wherever it stands. */
export function lotsInSight(candidates: readonly LotCandidate[], searched: string, chosenId: string | null) {
  const wanted = foldForSearch(searched.trim());
  const texts = ({ product, lot }: LotCandidate) =>
    [lot.lot_number, product.name, product.strength, product.form].join(' ');
  const found = candidates.filter((each) => foldForSearch(texts(each)).includes(wanted)).slice(0, fewLots);
  const chosen = candidates.find(({ lot }) => lot.id === chosenId);
  return chosen && !found.includes(chosen) ? [chosen, ...found] : found;
}

/** A name is looked for as it is written. */
export const withoutWildcards = (text: string): string => text.replace(/[\\%_]/g, '\\$&');

/** A lot can be sold until its last day has ended. The one that expires first comes first. */
export const usableLots = (products: readonly ProductWithLots[], today: string): LotCandidate[] =>
  products
    .flatMap((product) =>
      (product.inventory_lots ?? [])
        .filter(({ expires_on, quantity }) => expires_on >= today && quantity > 0)
        .map((lot) => ({ product, lot })),
    )
    .sort(
      ({ lot: one }, { lot: other }) =>
        one.expires_on.localeCompare(other.expires_on) || one.lot_number.localeCompare(other.lot_number),
    );

async function findUsableLots(organisationId: string, medicineName: string): Promise<LotCandidate[]> {
  const today = formatIsoDate(localNow());
  const found = usableLots(await readProducts(organisationId, medicineName), today);
  const ingredient = withoutBrand(medicineName);
  if (found.length > 0 || ingredient === '' || ingredient === medicineName) return found;
  return usableLots(await readProducts(organisationId, ingredient), today);
}

const monthFromNow = () => formatIsoDate(dayFrom(localNow(), 30));

/**
 * First the lots in the strength and form that were prescribed; of those the one that expires first, but none that
 * does so soon, perhaps while the patient still takes it, as long as there is a later one.
 */
export function inOrderOfChoice(
  candidates: readonly LotCandidate[],
  item: Prescribed,
  soon = monthFromNow(),
): LotCandidate[] {
  const rank = (candidate: LotCandidate): number =>
    (isAsPrescribed(candidate, item) ? 0 : 2) + (candidate.lot.expires_on > soon ? 0 : 1);
  return candidates.toSorted((one, other) => {
    const later = one.lot.expires_on.localeCompare(other.lot.expires_on);
    return rank(one) - rank(other) || (rank(one) % 2 === 0 ? later : -later);
  });
}

/** Of which lots the pharmacy can sell a medicine. The stock knows ingredients, so a brand may have to be left out. */
export const findLots = async (organisationId: string, item: Prescribed): Promise<LotCandidate[]> =>
  inOrderOfChoice(await findUsableLots(organisationId, item.medication_name), item);
