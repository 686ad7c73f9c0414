import { queryOptions } from '@tanstack/react-query';
import type { CoverageCardRow, CoverageOverviewRow } from '../../../../contract/coverage/my_coverage';
import { callAppRpc } from '../../../core/backend/backend';
import { alsoKept } from '../../../core/offline/kept_copy';

export interface MyCoverage {
  card: CoverageCardRow;
  /** What stands behind the card, where the backend tells it. */
  detail: CoverageOverviewRow | null;
}

async function loadMyCoverage(): Promise<MyCoverage[]> {
  const [cards, overview] = await Promise.all([
    callAppRpc('my_coverage_cards'),
    callAppRpc('my_coverage_overview'),
  ]);
  return (cards ?? []).map((card) => ({
    card,
    detail: overview?.find(({ member_id }) => member_id === card.member_id) ?? null,
  }));
}

export const myCoverageProvider = queryOptions({
  queryKey: ['insurance', 'cards'],
  queryFn: loadMyCoverage,
});

/** The same without a network: the desk where a card is asked for may have none. */
export const keptCoverageProvider = alsoKept('coverage', myCoverageProvider);
