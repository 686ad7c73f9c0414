import { Suspense, useEffect } from 'react';
import { lateView } from '../../core/navigation/late_view';
import { useCurrentLocation } from '../../core/navigation/page_stack';
import type { CoverProps } from './cover_props';
import { reliabilityChecklist, startReliabilityChecklist } from './reliability_checklist';
import { isChecklistExempt, missingReliabilityItems } from './reliability_items';

const ReliabilityChecklistCard = lateView<CoverProps>(
  async () => (await import('./reliability_checklist_card')).ReliabilityChecklistCard,
);

/** Follows the phone's setup, and shows the checklist where something is missing. */
export function ReliabilityWatch({ onCover }: CoverProps) {
  const { setup, isCallActive, isAutostartConfirmed } = reliabilityChecklist();
  const isExempt = isChecklistExempt(useCurrentLocation()) || isCallActive;
  const isComplete = missingReliabilityItems(setup, isAutostartConfirmed).length === 0;

  useEffect(startReliabilityChecklist, []);

  if (isExempt || isComplete) return null;
  return (
    <Suspense>
      <ReliabilityChecklistCard onCover={onCover} />
    </Suspense>
  );
}
