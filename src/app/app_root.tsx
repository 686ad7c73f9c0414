import { useCurrentLocation } from '../core/navigation/page_stack';
import { PageStackView } from '../core/navigation/page_stack_view';
import { SnackHost } from '../core/navigation/snack';
import { AppLockGate } from '../features/access/app_lock/app_lock_gate';
import styles from './app_root.module.css';
import { PageBoundary } from './page_boundary';
import { PageLoading } from './page_loading';
import { ReliabilityChecklistGate } from './reliability/reliability_checklist_gate';

/** The whole application: its open pages, and what lies around all of them. */
export function AppRoot() {
  return (
    <CallRouteWatcher>
      <AppLockGate>
        <ReliabilityChecklistGate>
          <PageStackView loading={<PageLoading />} boundary={(page) => <PageBoundary>{page}</PageBoundary>} />
        </ReliabilityChecklistGate>
        <SnackHost />
      </AppLockGate>
    </CallRouteWatcher>
  );
}

/** Keeps pages clear of the phone's own bar at the bottom; a call fills the screen. */
function CallRouteWatcher({ children }: { children: React.ReactNode }) {
  const onCallRoute = useCurrentLocation().startsWith('/call/');
  return <div className={onCallRoute ? styles.whole : styles.clear}>{children}</div>;
}
