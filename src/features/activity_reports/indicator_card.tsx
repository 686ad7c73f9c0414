import IcOutlineInfo from '~icons/ic/outline-info';
import IcRoundTrendingDown from '~icons/ic/round-trending-down';
import IcRoundTrendingFlat from '~icons/ic/round-trending-flat';
import IcRoundTrendingUp from '~icons/ic/round-trending-up';
import type { IndicatorRow } from '../../../contract/activity_reports';
import { usePage } from '../../core/navigation/page_context';
import { pushView } from '../../core/navigation/page_stack';
import { usePickLocalized } from '../../core/text/language';
import { toneStyle } from '../../core/text/tone';
import { labelled } from '../../core/text/wording';
import { IconButton } from '../../core/ui/buttons/icon_button';
import { PrimaryButton } from '../../core/ui/buttons/primary_button';
import { DialogFrame } from '../../core/ui/dialogs/dialog_frame';
import { ListRow } from '../../core/ui/lists/list_row';
import styles from './indicator_card.module.css';
import { formatIndicatorValue, indicatorKinds, indicatorLabel, previousValue } from './report_texts';

interface IndicatorCardProps {
  indicator: IndicatorRow;
  /** Shows what was counted; without it only the definition is known. */
  onOpen?: () => void;
}

export function IndicatorCard({ indicator, onOpen }: IndicatorCardProps) {
  const pickLocalized = usePickLocalized();
  const label = indicatorLabel(pickLocalized, indicator);
  const define = () =>
    void pushView(<DefinitionDialog title={label} definition={indicator.definition} />, 'dialog');
  return (
    <ListRow
      leading={
        <span className={styles.value} style={toneStyle(indicatorKinds.tone(indicator.kind))}>
          {formatIndicatorValue(indicator.value)}
        </span>
      }
      title={label}
      subtitle={<Comparison indicator={indicator} />}
      onPress={onOpen ?? define}
      action={
        <IconButton
          label={pickLocalized(`Définition : ${label}`, `Definition: ${label}`)}
          icon={<IcOutlineInfo />}
          onPress={define}
        />
      }
    />
  );
}

function Comparison({ indicator }: { indicator: IndicatorRow }) {
  const pickLocalized = usePickLocalized();
  if (indicator.scope === 'now') return pickLocalized('État actuel', 'Current status');
  const previous = previousValue(indicator);
  if (previous == null) return null;
  const change = typeof indicator.value === 'number' ? Math.sign(indicator.value - previous) : 0;
  const Trend = { '-1': IcRoundTrendingDown, 0: IcRoundTrendingFlat, 1: IcRoundTrendingUp }[String(change)];
  return (
    <span className={styles.trend}>
      {Trend && <Trend aria-hidden="true" />}
      {labelled(pickLocalized, ['Période précédente', 'Previous period'], formatIndicatorValue(previous))}
    </span>
  );
}

function DefinitionDialog({ title, definition }: { title: string; definition: string }) {
  const page = usePage();
  return (
    <DialogFrame title={title} actions={<PrimaryButton label="OK" onPress={() => page.close()} />}>
      <p>{definition}</p>
    </DialogFrame>
  );
}
