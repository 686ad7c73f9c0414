import type { TimelineRow } from '../../../../contract/record/record';
import { type PickLocalized, usePickLocalized } from '../../../core/text/language';
import { useFormat } from '../../../core/text/use_format';
import { ListRow } from '../../../core/ui/lists/list_row';
import { entrySources, entryTypes } from './timeline';

/** Why an entry no longer counts; it stays in the record all the same. */
function correction(pickLocalized: PickLocalized, status: string | null): string | null {
  if (status === 'ENTERED_IN_ERROR') return pickLocalized('Erreur de saisie', 'Entered in error');
  if (status === 'SUPERSEDED') {
    return pickLocalized('Remplacé par une version corrigée', 'Replaced by a corrected version');
  }
  return null;
}

interface TimelineEntryProps {
  row: TimelineRow;
  /** For whoever reads somebody else's record: the day alone. */
  short?: boolean;
}

export function TimelineEntry({ row, short }: TimelineEntryProps) {
  const pickLocalized = usePickLocalized();
  const format = useFormat();
  const corrected = correction(pickLocalized, row.status);
  const day = format.date(row.occurred_at);
  const facts = short
    ? [day]
    : [entryTypes.label(pickLocalized, row.entry_type), day, entrySources.label(pickLocalized, row.source)];
  return (
    <ListRow
      leading={entryTypes.icon(row.entry_type)}
      tone={corrected ? 'grey' : entryTypes.tone(row.entry_type)}
      title={corrected ? <s>{row.label}</s> : row.label}
      subtitle={[...facts, corrected].filter(Boolean).join(' · ')}
    />
  );
}
