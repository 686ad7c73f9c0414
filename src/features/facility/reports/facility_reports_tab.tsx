import { ComingNote } from '../../../core/ui/pages/coming_page';
import { PageBody } from '../../../core/ui/pages/page_body';
import type { FacilityTabProps } from '../console/console_tab';

/** What the facility hands out about itself. */
export function FacilityReportsTab(_props: FacilityTabProps) {
  return (
    <PageBody>
      <ComingNote />
    </PageBody>
  );
}
