import type { MedicineRow } from '../../../../contract/pharmacy/registry';
import type { ShopItem, ShopSaleDetails } from '../../../../contract/pharmacy/shop';
import { FormDialog } from '../../../core/form/form_dialog';
import type { Questions } from '../../../core/form/form_item';
import { usePickLocalized } from '../../../core/text/language';
import { toMinorUnits } from '../../../core/text/money';
import { parseDecimalField } from '../../../core/text/numbers';
import type { Wording } from '../../../core/text/wording';
import { unclearNumber } from '../../../core/text/written_number';
import { productDetailLine, productDisplayName } from '../registry/medicine_words';
import styles from './shop_sale_details_dialog.module.css';
import { shopAvailabilities } from './shop_words';

export type ShopProduct = Pick<
  MedicineRow,
  'id' | 'brand_name' | 'dci' | 'strength' | 'form' | 'route' | 'presentation'
>;

interface ShopSaleDetailsDialogProps {
  product: ShopProduct;
  /** What is changed; none for a product that is new in the shop. */
  current?: ShopItem;
  save: (details: ShopSaleDetails) => Promise<unknown>;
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
          label: ['Prix de vente unitaire', 'Unit sale price'],
          required: true,
          missing: noPrice,
          check: (typed) => unclearNumber(typed) ?? (Number(parseDecimalField(typed)) > 0 ? null : noPrice),
        },
        {
          kind: 'select',
          name: 'currency',
          label: ['Devise', 'Currency'],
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
      label: ['Quantité disponible', 'Quantity available'],
      required: true,
      missing: ['Indiquez la quantité disponible.', 'Enter the available quantity.'],
      check: unclearNumber,
      note: current?.has_lots
        ? ['Le stock réel est calculé à partir de vos lots.', 'Actual stock is computed from your batches.']
        : undefined,
    },
    { kind: 'text', name: 'location', label: ['Emplacement (rayon, armoire…)', 'Location (shelf…)'] },
    {
      kind: 'select',
      name: 'availability',
      label: ['Disponibilité', 'Availability'],
      options: shopAvailabilities.options,
      assumed: 'AVAILABLE',
    },
  ] as const satisfies Questions;

/** At what price a pharmacy sells a product, how much of it there is and where it lies. */
export function ShopSaleDetailsDialog({ product, current, save }: ShopSaleDetailsDialogProps) {
  const pickLocalized = usePickLocalized();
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
          price: (current.unit_price_minor ?? 0) / 100,
          quantity: current.declared_quantity,
          location: current.location ?? '',
          currency: current.currency === 'USD' ? 'USD' : 'CDF',
          availability: shopAvailabilities.has(current.availability) ? current.availability : 'AVAILABLE',
        }
      }
      save={({ price, quantity, ...details }) =>
        save({ ...details, unit_price_minor: toMinorUnits(price ?? 0), quantity: quantity ?? 0 })
      }
    >
      <div>
        <strong>{productDisplayName(product)}</strong>
        <p className={styles.details}>{productDetailLine(pickLocalized, product)}</p>
      </div>
    </FormDialog>
  );
}
