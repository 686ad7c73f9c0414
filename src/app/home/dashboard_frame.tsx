import { type ComponentType, type ReactNode, useDeferredValue, useEffect, useState } from 'react';
import IcRoundEmergency from '~icons/ic/round-emergency';
import { push } from '../../core/navigation/page_stack';
import { usePickLocalized } from '../../core/text/language';
import { BrandHeader } from '../../core/ui/brand/brand_header';
import { WrongClockNote } from '../../core/ui/facts/wrong_clock_note';
import { AppTopBar } from '../../core/ui/pages/app_top_bar';
import { RefreshableList } from '../../core/ui/pages/refreshable_list';
import { MailLinkNotice } from '../../features/access/mail_link_notice';
import styles from './dashboard_frame.module.css';
import { OfflineNote } from './offline_note';

interface DashboardFrameProps {
  /** What concerns the person now; on a wide screen it stands beside the rest. */
  now: ReactNode;
  children: ReactNode;
  actions?: ReactNode;
  onRefresh: () => Promise<unknown>;
}

/** What both dashboards look like. */
export function DashboardFrame({ now, children, actions, onRefresh }: DashboardFrameProps) {
  const pickLocalized = usePickLocalized();
  // A weak phone shows the first screen before it draws what lies below.
  const isWhole = useDeferredValue(true, false);
  const [HomeNews, setHomeNews] = useState<ComponentType | null>(null);
  useEffect(() => {
    import('./home_news').then(
      (file) => setHomeNews(() => file.HomeNews),
      () => {},
    );
  }, []);
  return (
    <>
      <AppTopBar
        title={
          <span className={styles.brand}>
            <BrandHeader tagline={false} />
          </span>
        }
        icons={actions && <div className={styles.actions}>{actions}</div>}
        action={{
          label: pickLocalized('Urgence', 'Emergency'),
          icon: <IcRoundEmergency />,
          danger: true,
          onPress: () => push('/emergency'),
        }}
      />
      <RefreshableList onRefresh={onRefresh} wide>
        <div className={styles.columns}>
          <div className={styles.column}>
            <WrongClockNote />
            <MailLinkNotice />
            <OfflineNote />
            {HomeNews && <HomeNews />}
            {now}
          </div>
          <div className={styles.column}>{isWhole && children}</div>
        </div>
      </RefreshableList>
    </>
  );
}
