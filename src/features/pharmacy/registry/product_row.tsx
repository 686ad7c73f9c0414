import IcRoundChevronRight from '~icons/ic/round-chevron-right';
import type { MedicineRow } from '../../../../contract/pharmacy/registry';
import { usePickLocalized } from '../../../core/text/language';
import { toneStyle } from '../../../core/text/tone';
import { ListRow } from '../../../core/ui/lists/list_row';
import {
  productDetailLine,
  productDisplayName,
  productKindLabel,
  rdcStatusLabel,
  rdcStatusTone,
} from './medicine_words';
import styles from './product_row.module.css';

/** One product among others: which pack it is, and whether it may be sold. */
export function ProductRow({ product, onPress }: { product: MedicineRow; onPress: () => void }) {
  const pickLocalized = usePickLocalized();
  const { rdc_status, product_kind, lnme_dci } = product;
  return (
    <ListRow
      title={productDisplayName(product)}
      subtitle={
        <>
          {productDetailLine(pickLocalized, product)}
          <span className={styles.marks}>
            <span className={styles.status} style={toneStyle(rdcStatusTone(rdc_status))}>
              {rdcStatusLabel(pickLocalized, rdc_status)}
            </span>
            {product_kind !== 'MEDICINE' && <span>• {productKindLabel(pickLocalized, product_kind)}</span>}
            {lnme_dci && <span>{pickLocalized('• DCI sur la LNME', '• INN on national EML')}</span>}
          </span>
        </>
      }
      trailing={<IcRoundChevronRight aria-hidden="true" />}
      onPress={onPress}
    />
  );
}
