import { Activity, type ReactNode, Suspense, useState } from 'react';
import { sessionProvider } from '../../core/account/session';
import { lateView } from '../../core/navigation/late_view';
import type { CoverProps } from './cover_props';

const ReliabilityWatch = lateView<CoverProps>(
  async () => (await import('./reliability_watch')).ReliabilityWatch,
);

/**
 * Covers all pages while something keeps calls and alerts from arriving. They keep their state but rest meanwhile;
 * what has to go on, such as the watch for calls, stands beside them.
 */
export function ReliabilityChecklistGate({ children }: { children: ReactNode }) {
  const isSignedIn = sessionProvider(({ phase }) => phase === 'active');
  const [isCovered, setCovered] = useState(false);
  return (
    <>
      <Activity mode={isCovered ? 'hidden' : 'visible'}>{children}</Activity>
      {isSignedIn && (
        <Suspense>
          <ReliabilityWatch onCover={setCovered} />
        </Suspense>
      )}
    </>
  );
}
