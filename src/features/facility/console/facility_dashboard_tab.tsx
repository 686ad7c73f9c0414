import { ComingNote } from '../../../core/ui/pages/coming_page';
import { PageBody } from '../../../core/ui/pages/page_body';
import type { ConsoleTab, FacilityTabProps } from './console_tab';

/** Comes soon. */
export function FacilityDashboardTab(_props: FacilityTabProps & { openTab: (tab: ConsoleTab) => void }) {
  return (
    <PageBody>
      <ComingNote />
    </PageBody>
  );
}
