import { ComingNote } from '../../../core/ui/pages/coming_page';
import { PageBody } from '../../../core/ui/pages/page_body';
import type { FacilityTabProps } from '../console/console_tab';
import type { StayFilter } from './stay_filter';

/** Comes soon. */
export function FacilityStaysTab(
  _props: FacilityTabProps & { filter: StayFilter; onFilter: (filter: StayFilter) => void },
) {
  return (
    <PageBody>
      <ComingNote />
    </PageBody>
  );
}
