import { ComingNote } from '../../../core/ui/pages/coming_page';
import { PageBody } from '../../../core/ui/pages/page_body';
import type { FacilityTabProps } from '../console/console_tab';

/** Comes soon. */
export function BedBoardTab(_props: FacilityTabProps) {
  return (
    <PageBody>
      <ComingNote />
    </PageBody>
  );
}
