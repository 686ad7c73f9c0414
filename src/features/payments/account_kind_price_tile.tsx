import { useQuery } from '@tanstack/react-query';
import type { AccountKind } from '../../../contract/account';
import { accountKindPlanCodes } from '../../../contract/payments';
import { accountKindDescription } from '../../core/account/account_kind_rules';
import { accountKindBadge, accountKindLabel } from '../../core/account/account_kinds';
import { useLanguage, usePickLocalized } from '../../core/text/language';
import { formatMinorUnits } from '../../core/text/money';
import { toneStyle } from '../../core/text/tone';
import { IconTile } from '../../core/ui/lists/icon_tile';
import styles from './account_kind_price_tile.module.css';
import { planPricesProvider } from './plan_prices';

interface AccountKindPriceTileProps {
  kind: AccountKind;
  onPress: () => void;
}

/** A kind of account to choose, with what it costs a month as soon as that is known. */
export function AccountKindPriceTile({ kind, onPress }: AccountKindPriceTileProps) {
  const pickLocalized = usePickLocalized();
  const language = useLanguage();
  const { data: prices } = useQuery(planPricesProvider);
  const price = prices?.get(accountKindPlanCodes[kind]);
  const { icon, tone } = accountKindBadge(kind);
  return (
    <button type="button" className={styles.tile} style={toneStyle(tone)} onClick={onPress}>
      <IconTile icon={icon} tone={tone} size={46} />
      <span className={styles.name}>{accountKindLabel(pickLocalized, kind)}</span>
      <span className={styles.description}>{accountKindDescription(pickLocalized, kind)}</span>
      <span className={styles.price}>
        {price && (
          <span>
            {formatMinorUnits(language, price.amount, price.currency)}
            {pickLocalized(' / mois', ' / month')}
          </span>
        )}
      </span>
    </button>
  );
}
