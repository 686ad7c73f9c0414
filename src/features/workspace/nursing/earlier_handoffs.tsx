import { useQuery } from '@tanstack/react-query';
import { usePickLocalized } from '../../../core/text/language';
import { useFormat } from '../../../core/text/use_format';
import { Card } from '../../../core/ui/lists/card';
import { Expandable } from '../../../core/ui/lists/expandable';
import { SectionTitle } from '../../../core/ui/lists/section_title';
import { AsyncContent } from '../../../core/ui/pages/async_content';
import { handoffSections, handoffsProvider, sectionKeys } from './handoffs';
import styles from './nursing.module.css';

/** What others have handed over; the newest validated hand-over is open at once. */
export function EarlierHandoffs({ patientId }: { patientId: string }) {
  const pickLocalized = usePickLocalized();
  const format = useFormat();
  const handoffs = useQuery(handoffsProvider(patientId));
  return (
    <section className={styles.earlier}>
      <SectionTitle title={pickLocalized('Transmissions précédentes', 'Previous handoffs')} />
      <AsyncContent
        of={handoffs}
        isEmpty={(rows) => rows.length === 0}
        empty={pickLocalized('Aucune.', 'None.')}
      >
        {(rows) => {
          const newest = rows.find(({ status }) => status === 'VALIDATED');
          return rows.map((row) => (
            <Card key={`${row.created_at} ${row.author}`}>
              <Expandable
                title={`${row.author} • ${format.dateTime(row.validated_at ?? row.created_at)}`}
                subtitle={
                  row.status === 'VALIDATED'
                    ? pickLocalized('Validée', 'Validated')
                    : pickLocalized('Brouillon', 'Draft')
                }
                startsOpen={row === newest}
              >
                {sectionKeys.map(
                  (key) =>
                    row.content?.[key] && (
                      <div key={key} className={styles.section}>
                        <strong>{handoffSections.label(pickLocalized, key)}</strong>
                        <p>{row.content[key]}</p>
                      </div>
                    ),
                )}
              </Expandable>
            </Card>
          ));
        }}
      </AsyncContent>
    </section>
  );
}
