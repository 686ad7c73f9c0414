import { ComingNote } from '../../../core/ui/pages/coming_page';
import { PageBody } from '../../../core/ui/pages/page_body';
import type { FacilityTabProps } from '../console/console_tab';

/** Who works at the facility, or learns there. */
export function StaffRegisterTab(_props: FacilityTabProps & { areTrainees: boolean }) {
  return (
    <PageBody>
      <ComingNote />
    </PageBody>
  );
}
