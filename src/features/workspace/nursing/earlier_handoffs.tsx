import { useQuery } from '@tanstack/react-query';
import type { HandoffRow } from '../../../../contract/workspace/nursing';
import { usePickLocalized } from '../../../core/text/language';
import { useFormat } from '../../../core/text/use_format';
import { Card } from '../../../core/ui/lists/card';
import { Expandable } from '../../../core/ui/lists/expandable';
import { SectionTitle } from '../../../core/ui/lists/section_title';
import { AsyncContent } from '../../../core/ui/pages/async_content';
import { KeptRoom } from '../../../core/ui/pages/kept_room';
import { handedOverSince, handoffSections, handoffsProvider, isValidated, sectionKeys } from './handoffs';
import styles from './nursing.module.css';

interface HandoffsProps {
  patientId: string;
  /** When she began what she writes now, in milliseconds; null where she hasn't. */
  begunAt: number | null;
}

/** What whoever takes over has to know first: before she writes anything herself, or when it is news to what she wrote. */
export function LastHandoff({ patientId, begunAt }: HandoffsProps) {
  const pickLocalized = usePickLocalized();
  const handoffs = useQuery(handoffsProvider(patientId));
  const last = handedOverSince(handoffs.data ?? [], begunAt);
  return (
    <KeptRoom of={handoffs} name={begunAt === null ? 'handoff' : 'handoff news'}>
      {last && (
        <section className={styles.earlier}>
          <SectionTitle title={pickLocalized('Dernière transmission', 'Last handoff')} />
          <Handoff row={last} startsOpen />
        </section>
      )}
    </KeptRoom>
  );
}

/** What else others have handed over; the newest validated hand-over is open at once. */
export function EarlierHandoffs({ patientId, begunAt }: HandoffsProps) {
  const pickLocalized = usePickLocalized();
  const handoffs = useQuery(handoffsProvider(patientId));
  // It stands above the form already.
  const last = handedOverSince(handoffs.data ?? [], begunAt);
  if (last && handoffs.data?.length === 1) return null;
  return (
    <section className={styles.earlier}>
      <SectionTitle title={pickLocalized('Transmissions précédentes', 'Previous handoffs')} />
      <AsyncContent
        of={handoffs}
        isEmpty={(rows) => rows.length === 0}
        empty={pickLocalized('Aucune.', 'None.')}
      >
        {(rows) =>
          rows
            .filter((row) => row !== last)
            .map((row) => (
              <Handoff
                key={`${row.created_at} ${row.author}`}
                row={row}
                startsOpen={!last && row === rows.find(isValidated)}
              />
            ))
        }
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
        title={`${row.author} • ${format.moment(row.validated_at ?? row.created_at)}`}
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
