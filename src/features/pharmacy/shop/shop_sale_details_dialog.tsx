import { useState } from 'react';
import type { MedicineRow } from '../../../../contract/pharmacy/registry';
import type {
  ShopAvailability,
  ShopCurrency,
  ShopItem,
  ShopSaleDetails,
} from '../../../../contract/pharmacy/shop';
import { DecimalFormatter } from '../../../core/text/input_formatters';
import { usePickLocalized } from '../../../core/text/language';
import { parseDecimalField } from '../../../core/text/numbers';
import { useFormat } from '../../../core/text/use_format';
import { useWording, type Wording } from '../../../core/text/wording';
import { SavingDialog } from '../../../core/ui/dialogs/saving_dialog';
import { ErrorBanner } from '../../../core/ui/facts/error_banner';
import { DecimalInputField } from '../../../core/ui/fields/decimal_input_field';
import { SelectField } from '../../../core/ui/fields/select_field';
import { TextField } from '../../../core/ui/fields/text_field';
import { productDetailLine, productDisplayName } from '../registry/medicine_words';
import { unclearNumber } from '../written_number';
import styles from './shop_sale_details_dialog.module.css';
import { formatShopPrice, shopAvailabilities, toMinorUnits } from './shop_words';

export type ShopProduct = Pick<
  MedicineRow,
  'brand_name' | 'dci' | 'strength' | 'form' | 'route' | 'presentation'
>;

interface ShopSaleDetailsDialogProps {
  product: ShopProduct;
  /** What is changed; none for a product that is new in the shop. */
  current?: ShopItem;
  save: (details: ShopSaleDetails) => Promise<unknown>;
}

type Problem = { field: 'price' | 'quantity'; says: Wording } | null;

const currencies: { value: ShopCurrency; label: string }[] = [
  { value: 'CDF', label: 'CDF' },
  { value: 'USD', label: 'USD' },
];

/** At what price a pharmacy sells a product, how much of it there is and where it lies. */
export function ShopSaleDetailsDialog({ product, current, save }: ShopSaleDetailsDialogProps) {
  const pickLocalized = usePickLocalized();
  const text = useWording();
  const format = useFormat();
  const [price, setPrice] = useState(current ? formatShopPrice(current.unit_price_minor, null) : '');
  const [quantity, setQuantity] = useState(() => {
    const declared = current?.declared_quantity;
    return declared == null ? '' : format.quantity(declared);
  });
  const [location, setLocation] = useState(current?.location ?? '');
  const [currency, setCurrency] = useState<ShopCurrency>(current?.currency === 'USD' ? 'USD' : 'CDF');
  const [availability, setAvailability] = useState<ShopAvailability>(
    shopAvailabilities.has(current?.availability) ? current.availability : 'AVAILABLE',
  );
  const [problem, setProblem] = useState<Problem>(null);
  const amount = parseDecimalField(price);
  const count = parseDecimalField(quantity);

  const findProblem = (): Problem => {
    const unclearPrice = amount !== null && unclearNumber(price);
    if (unclearPrice) return { field: 'price', says: unclearPrice };
    if (amount === null || amount <= 0) {
      return { field: 'price', says: ['Indiquez un prix supérieur à 0.', 'Enter a price above 0.'] };
    }
    const unclearQuantity = count !== null && unclearNumber(quantity);
    if (unclearQuantity) return { field: 'quantity', says: unclearQuantity };
    if (count === null || count < 0) {
      return {
        field: 'quantity',
        says: ['Indiquez la quantité disponible.', 'Enter the available quantity.'],
      };
    }
    return null;
  };

  return (
    <SavingDialog
      title={
        current
          ? pickLocalized('Mes informations de vente', 'My sales details')
          : pickLocalized('Déclarer disponible', 'Declare available')
      }
      saveLabel={pickLocalized('Enregistrer', 'Save')}
      check={() => {
        const found = findProblem();
        setProblem(found);
        return found === null;
      }}
      save={() =>
        save({
          unit_price_minor: toMinorUnits(amount ?? 0),
          quantity: count ?? 0,
          location: location.trim(),
          availability,
          currency,
        })
      }
    >
      <div>
        <strong>{productDisplayName(product)}</strong>
        <p className={styles.details}>{productDetailLine(pickLocalized, product)}</p>
      </div>
      <div className={styles.price}>
        <DecimalInputField
          label={pickLocalized('Prix de vente unitaire', 'Unit sale price')}
          formatter={DecimalFormatter}
          isMarked={problem?.field === 'price'}
          value={price}
          onChange={setPrice}
        />
        <SelectField
          label={pickLocalized('Devise', 'Currency')}
          options={currencies}
          value={currency}
          onChange={setCurrency}
        />
      </div>
      <p className={styles.details}>
        {pickLocalized(
          'Pour un comprimé, une gélule ou un flacon, pas pour la boîte.',
          'For one tablet, capsule or bottle, not for the box.',
        )}
      </p>
      {problem?.field === 'price' && <ErrorBanner message={text(problem.says)} />}
      <DecimalInputField
        label={pickLocalized('Quantité disponible', 'Quantity available')}
        note={
          current?.has_lots
            ? pickLocalized(
                'Le stock réel est calculé à partir de vos lots.',
                'Actual stock is computed from your batches.',
              )
            : undefined
        }
        formatter={DecimalFormatter}
        error={problem?.field === 'quantity' ? text(problem.says) : null}
        value={quantity}
        onChange={setQuantity}
      />
      <TextField
        label={pickLocalized('Emplacement (rayon, armoire…)', 'Location (shelf…)')}
        value={location}
        onChange={setLocation}
      />
      <SelectField
        label={pickLocalized('Disponibilité', 'Availability')}
        options={(['AVAILABLE', 'TEMP_UNAVAILABLE', 'UNAVAILABLE'] as const).map((value) => ({
          value,
          label: shopAvailabilities.label(pickLocalized, value),
        }))}
        value={availability}
        onChange={setAvailability}
      />
    </SavingDialog>
  );
}
