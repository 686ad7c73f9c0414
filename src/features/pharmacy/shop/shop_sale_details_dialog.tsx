import type { MedicineRow } from '../../../../contract/pharmacy/registry';
import type { ShopItem, ShopSaleDetails } from '../../../../contract/pharmacy/shop';
import { FormDialog } from '../../../core/form/form_dialog';
import type { Questions } from '../../../core/form/form_item';
import { type Change, explainingClashes, useJoinedChanges } from '../../../core/form/use_joined_changes';
import { usePickLocalized } from '../../../core/text/language';
import { toMinorUnits } from '../../../core/text/money';
import { parseDecimalField } from '../../../core/text/numbers';
import type { Wording } from '../../../core/text/wording';
import { unclearAmount, unclearNumber } from '../../../core/text/written_number';
import { productDetailLine, productDisplayName } from '../registry/medicine_words';
import styles from './shop_sale_details_dialog.module.css';
import { formatShopPrice, shopAvailabilities } from './shop_words';

export type ShopProduct = Pick<
  MedicineRow,
  'id' | 'brand_name' | 'dci' | 'strength' | 'form' | 'route' | 'presentation'
>;

interface ShopSaleDetailsDialogProps {
  product: ShopProduct;
  /** What is changed; none for a product that is new in the shop. */
  current?: ShopItem;
  /** How the shop sells it at this moment: each sale changes the quantity, and a colleague may change the price. */
  readNow?: () => Promise<ShopItem | undefined>;
  save: (details: ShopSaleDetails) => Promise<unknown>;
}

const detailsOf = (item: ShopItem): ShopSaleDetails => ({
  unit_price_minor: item.unit_price_minor ?? 0,
  quantity: item.declared_quantity ?? 0,
  location: item.location ?? '',
  availability: shopAvailabilities.has(item.availability) ? item.availability : 'AVAILABLE',
  currency: item.currency === 'USD' ? 'USD' : 'CDF',
});

const labels: Record<keyof ShopSaleDetails, Wording> = {
  unit_price_minor: ['Prix de vente unitaire', 'Unit sale price'],
  quantity: ['Quantité disponible', 'Quantity available'],
  location: ['Emplacement (rayon, armoire…)', 'Location (shelf…)'],
  availability: ['Disponibilité', 'Availability'],
  currency: ['Devise', 'Currency'],
};

function describe(name: keyof ShopSaleDetails, value: string): Change {
  const words: Partial<Record<keyof ShopSaleDetails, Wording>> = {
    unit_price_minor: formatShopPrice(Number(value), null),
    availability: shopAvailabilities.wording(value),
  };
  return { label: labels[name], value: words[name] ?? value };
}

const noPrice: Wording = ['Indiquez un prix supérieur à 0.', 'Enter a price above 0.'];

const questionsAbout = (current?: ShopItem) =>
  [
    {
      kind: 'row',
      items: [
        {
          kind: 'decimal',
          name: 'price',
          label: labels.unit_price_minor,
          required: true,
          missing: noPrice,
          check: (typed) => unclearAmount(typed) ?? (Number(parseDecimalField(typed)) > 0 ? null : noPrice),
        },
        {
          kind: 'select',
          name: 'currency',
          label: labels.currency,
          options: { CDF: 'CDF', USD: 'USD' },
          assumed: 'CDF',
        },
      ],
    },
    {
      kind: 'note',
      text: [
        'Pour un comprimé, une gélule ou un flacon, pas pour la boîte.',
        'For one tablet, capsule or bottle, not for the box.',
      ],
    },
    {
      kind: 'decimal',
      name: 'quantity',
      label: labels.quantity,
      required: true,
      missing: ['Indiquez la quantité disponible.', 'Enter the available quantity.'],
      check: unclearNumber,
      note: current?.has_lots
        ? ['Le stock réel est calculé à partir de vos lots.', 'Actual stock is computed from your batches.']
        : undefined,
    },
    { kind: 'text', name: 'location', label: labels.location },
    {
      kind: 'select',
      name: 'availability',
      label: labels.availability,
      options: shopAvailabilities.options,
      assumed: 'AVAILABLE',
    },
  ] as const satisfies Questions;

/** At what price a pharmacy sells a product, how much of it there is and where it lies. */
export function ShopSaleDetailsDialog({ product, current, readNow, save }: ShopSaleDetailsDialogProps) {
  const pickLocalized = usePickLocalized();
  const join = useJoinedChanges(current ? detailsOf(current) : null, describe);
  return (
    <FormDialog
      name="shop sale"
      about={product.id}
      title={
        current
          ? pickLocalized('Mes informations de vente', 'My sales details')
          : pickLocalized('Déclarer disponible', 'Declare available')
      }
      saveLabel={pickLocalized('Enregistrer', 'Save')}
      questions={questionsAbout(current)}
      start={
        current && {
          ...detailsOf(current),
          price: (current.unit_price_minor ?? 0) / 100,
          quantity: current.declared_quantity,
        }
      }
      explain={explainingClashes()}
      save={async ({ price, quantity, ...others }) => {
        const typed = { ...others, unit_price_minor: toMinorUnits(price), quantity };
        const now = await readNow?.();
        await save(now ? join(typed, detailsOf(now)) : typed);
      }}
    >
      <div>
        <strong>{productDisplayName(product)}</strong>
        <p className={styles.details}>{productDetailLine(pickLocalized, product)}</p>
      </div>
    </FormDialog>
  );
}
