import IcRoundMonitorHeart from '~icons/ic/round-monitor-heart';
import { lateView } from '../../../core/navigation/late_view';
import { push } from '../../../core/navigation/page_stack';
import { usePickLocalized } from '../../../core/text/language';
import { TextButton } from '../../../core/ui/buttons/text_button';
import { WhenNear } from '../../../core/ui/pages/when_near';
import styles from './vital_signs_panel.module.css';

const VitalSignsList = lateView(async () => (await import('./vital_signs_list')).VitalSignsList);

const room = { name: 'vital_signs', usualHeight: 276 };

/** How she is, on the home page, which doesn't wait for the curves. */
export function VitalSignsPanel() {
  const pickLocalized = usePickLocalized();
  return (
    <section className={styles.card}>
      <header className={styles.header}>
        <IcRoundMonitorHeart aria-hidden="true" />
        <h2 className={styles.title}>{pickLocalized('Mes signes vitaux', 'My vital signs')}</h2>
        <TextButton label={pickLocalized('Tout voir', 'All')} onPress={() => void push('/measurements')} />
      </header>
      <WhenNear {...room}>
        <VitalSignsList room={room} />
      </WhenNear>
    </section>
  );
}
