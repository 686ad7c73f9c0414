import { usePickLocalized } from '../../../core/text/language';
import { StatusChip } from '../../../core/ui/facts/status_chip';
import { provenanceCategories } from './provenance';

/** Where a value comes from, which says how far to trust it. */
export function ProvenanceBadge({ category }: { category: string }) {
  const pickLocalized = usePickLocalized();
  return (
    <StatusChip
      label={provenanceCategories.label(pickLocalized, category)}
      tone={provenanceCategories.tone(category)}
    />
  );
}
