import { useQuery } from '@tanstack/react-query';
import type { SavedReportRow } from '../../../contract/activity_reports';
import { usePickLocalized } from '../../core/text/language';
import { useFormat } from '../../core/text/use_format';
import { LabelValueLine } from '../../core/ui/facts/label_value_line';
import { Card } from '../../core/ui/lists/card';
import { Expandable } from '../../core/ui/lists/expandable';
import { AsyncContent } from '../../core/ui/pages/async_content';
import { SimplePage } from '../../core/ui/pages/simple_page';
import { savedReportsProvider } from './activity_report';
import { indicatorLabel } from './report_texts';
import styles from './saved_reports_page.module.css';

/** What somebody has kept, with the figures as they stood then. */
export function SavedActivityReportsPage() {
  const pickLocalized = usePickLocalized();
  const saved = useQuery(savedReportsProvider);
  return (
    <SimplePage title={pickLocalized('Rapports enregistrés', 'Saved reports')} onRefresh={saved.refetch} wide>
      <AsyncContent
        of={saved}
        isEmpty={(rows) => rows.length === 0}
        empty={pickLocalized('Aucun rapport enregistré.', 'No saved report.')}
        emptyHint={pickLocalized(
          'Un rapport que vous enregistrez reste ici avec ses chiffres.',
          'A report that you save stays here with its figures.',
        )}
      >
        {(rows) => (
          <Card>
            {rows.map((row) => (
              <SavedReport key={row.created_at} row={row} />
            ))}
          </Card>
        )}
      </AsyncContent>
    </SimplePage>
  );
}

function SavedReport({ row }: { row: SavedReportRow }) {
  const pickLocalized = usePickLocalized();
  const format = useFormat();
  const { from, to, created_at, ai_assisted, summary, report } = row;
  const savedOn = `${pickLocalized('Enregistré le', 'Saved on')} ${format.date(created_at)}`;
  return (
    <Expandable
      title={`${from} → ${to}`}
      subtitle={savedOn + (ai_assisted ? pickLocalized(" • aidé par l'IA", ' • AI-assisted') : '')}
    >
      {summary != null && <p>{summary}</p>}
      <div className={styles.figures}>
        {report?.indicators?.map((indicator) => (
          <LabelValueLine
            key={indicator.code}
            label={indicatorLabel(pickLocalized, indicator)}
            value={String(indicator.value ?? '—')}
          />
        ))}
      </div>
    </Expandable>
  );
}
