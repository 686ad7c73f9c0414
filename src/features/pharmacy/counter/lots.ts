import type { OpenedPrescriptionItem } from '../../../../contract/pharmacy/counter';
import { readBackendClient } from '../../../core/backend/backend';
import { localNow } from '../../../core/state/server_clock';
import { formatIsoDate } from '../../../core/text/dates';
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

/** A name is looked for as it is written. */
export const withoutWildcards = (text: string): string => text.replace(/[\\%_]/g, '\\$&');

/** A lot can be sold until its last day has ended. */
export const usableLots = (products: readonly ProductWithLots[], today: string): LotCandidate[] =>
  products.flatMap((product) =>
    (product.inventory_lots ?? [])
      .filter(({ expires_on, quantity }) => expires_on >= today && quantity > 0)
      .map((lot) => ({ product, lot })),
  );

/** Of which lots the pharmacy can sell a medicine. The stock knows ingredients, so a brand may have to be left out. */
export async function findLots(organisationId: string, medicineName: string): Promise<LotCandidate[]> {
  const today = formatIsoDate(localNow());
  const found = usableLots(await readProducts(organisationId, medicineName), today);
  const ingredient = withoutBrand(medicineName);
  if (found.length > 0 || ingredient === '' || ingredient === medicineName) return found;
  return usableLots(await readProducts(organisationId, ingredient), today);
}
