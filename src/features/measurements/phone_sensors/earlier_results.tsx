import { useQuery } from '@tanstack/react-query';
import type { SensorSession } from '../../../../contract/measurements/sensor_sessions';
import { usePickLocalized } from '../../../core/text/language';
import { useFormat } from '../../../core/text/use_format';
import { Card } from '../../../core/ui/lists/card';
import { ListRow } from '../../../core/ui/lists/list_row';
import { SectionTitle } from '../../../core/ui/lists/section_title';
import { AsyncContent } from '../../../core/ui/pages/async_content';
import { earlierSessionsProvider } from './earlier_sessions';

const listed = 10;

interface EarlierResultsProps {
  patientId: string;
  kind: SensorSession['kind'];
  /** What a test has found, in one line. */
  describe: (metrics: SensorSession['metrics']) => string;
}

/** What the same test has found before, to see how it changes; no room where there is nothing. */
export function EarlierResults({ patientId, kind, describe }: EarlierResultsProps) {
  const pickLocalized = usePickLocalized();
  const format = useFormat();
  const sessions = useQuery(earlierSessionsProvider(patientId, kind));
  const title = pickLocalized('Résultats précédents', 'Earlier results');
  return (
    <AsyncContent name={title} of={sessions}>
      {(rows) =>
        rows.length > 0 && (
          <section aria-label={title}>
            <SectionTitle title={title} />
            <Card>
              {rows.slice(0, listed).map(({ id, ended_at, status, metrics }) => (
                <ListRow
                  key={id}
                  title={describe(metrics)}
                  subtitle={[
                    format.moment(ended_at),
                    status === 'LOW_QUALITY' && pickLocalized('signal insuffisant', 'insufficient signal'),
                  ]
                    .filter(Boolean)
                    .join(' · ')}
                />
              ))}
            </Card>
          </section>
        )
      }
    </AsyncContent>
  );
}
