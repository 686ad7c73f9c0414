import type { MouseEvent } from 'react';
import IcOutlineInfo from '~icons/ic/outline-info';
import type { FacilityDashboard } from '../../../../contract/facility/facilities';
import { pushView } from '../../../core/navigation/page_stack';
import { usePickLocalized } from '../../../core/text/language';
import { toneStyle } from '../../../core/text/tone';
import { labelled, useWording } from '../../../core/text/wording';
import { IconButton } from '../../../core/ui/buttons/icon_button';
import { DialogFrame } from '../../../core/ui/dialogs/dialog_frame';
import type { Indicator } from './facility_dashboard';
import styles from './indicator_tile.module.css';

interface IndicatorTileProps {
  indicator: Indicator;
  dashboard: FacilityDashboard;
  open: (rows: Indicator['opens']) => void;
}

/** One figure; it opens the tab whose rows it counts. */
export function IndicatorTile({ indicator, dashboard, open }: IndicatorTileProps) {
  const { label, definition, opens, tone } = indicator;
  const pickLocalized = usePickLocalized();
  const text = useWording();
  const value = indicator.value(dashboard);
  const define = () =>
    void pushView(
      <DialogFrame title={text(label)}>
        <p>{text(definition)}</p>
      </DialogFrame>,
      'dialog',
    );
  return (
    <div className={styles.tile} style={toneStyle(tone?.(value) ?? 'navy')}>
      <button
        type="button"
        className={styles.opens}
        onClick={() => open(opens)}
        // A long press, a right click, or the menu key.
        onContextMenu={(event: MouseEvent) => {
          event.preventDefault();
          define();
        }}
      >
        <span className={styles.value}>{value ?? '—'}</span>
        <span className={styles.label}>{text(label)}</span>
      </button>
      <span className={styles.definition}>
        <IconButton
          label={labelled(pickLocalized, ['Définition', 'Definition'], text(label))}
          icon={<IcOutlineInfo />}
          onPress={define}
        />
      </span>
    </div>
  );
}
