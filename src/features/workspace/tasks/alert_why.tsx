import type { ClinicalAlertRow } from '../../../../contract/workspace/alerts';
import { usePickLocalized } from '../../../core/text/language';
import { toneStyle } from '../../../core/text/tone';
import styles from './alert_why.module.css';
import { alertTone } from './clinical_alerts';

/** Why somebody in a list of patients needs to be seen first. */
export function AlertWhy({ alert }: { alert: ClinicalAlertRow }) {
  const pickLocalized = usePickLocalized();
  return (
    <strong className={styles.alert} style={toneStyle(alertTone(alert))}>
      {alert.why ?? pickLocalized('Alerte', 'Alert')}
    </strong>
  );
}
