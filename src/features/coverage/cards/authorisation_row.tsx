import type { CoverageOverviewRow } from '../../../../contract/coverage/my_coverage';
import { usePickLocalized } from '../../../core/text/language';
import { useFormat } from '../../../core/text/use_format';
import { InWords } from '../../../core/ui/facts/in_words';
import { ListRow } from '../../../core/ui/lists/list_row';
import { serviceCategoryLabel } from '../coverage_words';
import { careStatusLabel } from './coverage_status_words';

export type Authorisation = NonNullable<CoverageOverviewRow['preauthorizations']>[number];

/** Whether an insurer will pay a care that it has to approve beforehand. */
export function AuthorisationRow({ category, status, provider, created_at, valid_until }: Authorisation) {
  const pickLocalized = usePickLocalized();
  const format = useFormat();
  return (
    <ListRow
      title={`${serviceCategoryLabel(pickLocalized, category)} • ${status}`}
      subtitle={
        <>
          {[
            provider,
            format.date(created_at),
            valid_until && `${pickLocalized("jusqu'au", 'until')} ${valid_until}`,
          ]
            .filter(Boolean)
            .join(' • ')}
          <InWords>{careStatusLabel(pickLocalized, status)}</InWords>
        </>
      }
    />
  );
}
