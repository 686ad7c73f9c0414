import { ComingNote } from '../../../core/ui/pages/coming_page';
import { PageBody } from '../../../core/ui/pages/page_body';
import type { FacilityTabProps } from './console_tab';

/** Comes soon. */
export function FacilityIdentityTab(_props: FacilityTabProps) {
  return (
    <PageBody>
      <ComingNote />
    </PageBody>
  );
}
