import { useQuery } from '@tanstack/react-query';
import type { HandoffRow } from '../../../../contract/workspace/nursing';
import { usePickLocalized } from '../../../core/text/language';
import { useFormat } from '../../../core/text/use_format';
import { labelled } from '../../../core/text/wording';
import { Card } from '../../../core/ui/lists/card';
import { Expandable } from '../../../core/ui/lists/expandable';
import { SectionTitle } from '../../../core/ui/lists/section_title';
import { AsyncContent } from '../../../core/ui/pages/async_content';
import { KeptRoom } from '../../../core/ui/pages/kept_room';
import { LeadDown } from '../../../core/ui/pages/lead_down';
import { handedOverSince, handoffSections, handoffsProvider, isValidated, sectionKeys } from './handoffs';
import styles from './nursing.module.css';

interface HandoffsProps {
  patientId: string;
  /** When she began what she writes now, in milliseconds; null where she hasn't. */
  begunAt: number | null;
}

const listId = 'earlier-handoffs';

/** What whoever takes over has to know first: before she writes anything herself, or when it is news to what she wrote. */
export function LeadToLastHandoff({ patientId, begunAt }: HandoffsProps) {
  const pickLocalized = usePickLocalized();
  const handoffs = useQuery(handoffsProvider(patientId));
  const last = handedOverSince(handoffs.data ?? [], begunAt);
  const label = pickLocalized('Lire la dernière transmission', 'Read the last handoff');
  return (
    <KeptRoom of={handoffs} name={begunAt == null ? 'handoff' : 'handoff news'}>
      {last && <LeadDown label={labelled(pickLocalized, label, last.author)} to={listId} />}
    </KeptRoom>
  );
}

/** What has been handed over; what she hasn't read is open at once. */
export function EarlierHandoffs({ patientId, begunAt }: HandoffsProps) {
  const pickLocalized = usePickLocalized();
  const handoffs = useQuery(handoffsProvider(patientId));
  return (
    <section className={styles.earlier} id={listId} tabIndex={-1}>
      <SectionTitle title={pickLocalized('Transmissions précédentes', 'Previous handoffs')} />
      <AsyncContent
        of={handoffs}
        isEmpty={(rows) => rows.length === 0}
        empty={pickLocalized('Aucune.', 'None.')}
      >
        {(rows) => {
          const first = handedOverSince(rows, begunAt) ?? rows.find(isValidated);
          return rows.map((row) => (
            <Handoff key={`${row.created_at} ${row.author}`} row={row} startsOpen={row === first} />
          ));
        }}
      </AsyncContent>
    </section>
  );
}

function Handoff({ row, startsOpen }: { row: HandoffRow; startsOpen: boolean }) {
  const pickLocalized = usePickLocalized();
  const format = useFormat();
  return (
    <Card>
      <Expandable
        title={`${row.author} • ${format.dateTime(row.validated_at ?? row.created_at)}`}
        subtitle={
          isValidated(row) ? pickLocalized('Validée', 'Validated') : pickLocalized('Brouillon', 'Draft')
        }
        startsOpen={startsOpen}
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
  );
}
