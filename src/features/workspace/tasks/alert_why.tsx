import { useQuery } from '@tanstack/react-query';
import type { ClinicalAlertRow } from '../../../../contract/workspace/alerts';
import { usePickLocalized } from '../../../core/text/language';
import { toneStyle } from '../../../core/text/tone';
import styles from './alert_why.module.css';
import { alertCenterProvider, alertTone, isGrave } from './clinical_alerts';

/** Why somebody in a list of patients needs to be seen first. */
export function AlertWhy({ alert }: { alert: ClinicalAlertRow }) {
  const pickLocalized = usePickLocalized();
  // One danger mustn't hide another.
  const others = useQuery(alertCenterProvider).data?.filter(
    (each) => each.patient_id === alert.patient_id && each.id !== alert.id && isGrave(each) && each.why,
  );
  return (
    <strong className={styles.alert} style={toneStyle(alertTone(alert))}>
      {[alert.why ?? pickLocalized('Alerte', 'Alert'), ...(others ?? []).map(({ why }) => why)].join(' · ')}
    </strong>
  );
}
