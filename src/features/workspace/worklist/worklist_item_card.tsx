import { useQueryClient } from '@tanstack/react-query';
import IcRoundChevronRight from '~icons/ic/round-chevron-right';
import type { WorklistItem } from '../../../core/account/professional_worklist';
import { usePickLocalized } from '../../../core/text/language';
import { toneStyle } from '../../../core/text/tone';
import { useFormat } from '../../../core/text/use_format';
import { ListRow } from '../../../core/ui/lists/list_row';
import { useAlertReason } from './alert_reason';
import { handleProAlert } from './handle_pro_alert';
import styles from './worklist_item_card.module.css';
import { worklistKindLabel, worklistSeverityColor, worklistSeverityLabel } from './worklist_words';

export function WorklistItemCard({ item }: { item: WorklistItem }) {
  const { kind, severity, patientLabel, createdAt } = item;
  const pickLocalized = usePickLocalized();
  const format = useFormat();
  const holders = useQueryClient();
  const reason = useAlertReason(item);
  return (
    <ListRow
      leading={
        <span
          className={styles.dot}
          style={toneStyle(worklistSeverityColor(severity))}
          role="img"
          aria-label={worklistSeverityLabel(pickLocalized, severity)}
        />
      }
      title={worklistKindLabel(pickLocalized, kind)}
      subtitle={
        <>
          {[patientLabel, format.date(createdAt)].filter(Boolean).join(' · ')}
          {/* A patient may have two alerts of a kind, and who is to be transferred has no name yet. */}
          {reason && <span>{`\n${reason}`}</span>}
        </>
      }
      trailing={<IcRoundChevronRight aria-hidden="true" />}
      onPress={() => handleProAlert(item, holders, pickLocalized)}
    />
  );
}
