import { useQuery } from '@tanstack/react-query';
import type { HandoffRow } from '../../../../contract/workspace/nursing';
import { usePickLocalized } from '../../../core/text/language';
import { useFormat } from '../../../core/text/use_format';
import { Card } from '../../../core/ui/lists/card';
import { Expandable } from '../../../core/ui/lists/expandable';
import { SectionTitle } from '../../../core/ui/lists/section_title';
import { AsyncContent } from '../../../core/ui/pages/async_content';
import { KeptRoom } from '../../../core/ui/pages/kept_room';
import { handoffSections, handoffsProvider, sectionKeys } from './handoffs';
import styles from './nursing.module.css';

const isValidated = ({ status }: HandoffRow) => status === 'VALIDATED';

/** What whoever takes over has to know first, before she writes anything herself. */
export function LastHandoff({ patientId }: { patientId: string }) {
  const pickLocalized = usePickLocalized();
  const handoffs = useQuery(handoffsProvider(patientId));
  const last = handoffs.data?.find(isValidated);
  return (
    <KeptRoom of={handoffs} name="handoff">
      {last && (
        <section className={styles.earlier}>
          <SectionTitle title={pickLocalized('Dernière transmission', 'Last handoff')} />
          <Handoff row={last} startsOpen />
        </section>
      )}
    </KeptRoom>
  );
}

interface EarlierHandoffsProps {
  patientId: string;
  /** The last one stands above the form already. */
  withoutLast: boolean;
}

/** What others have handed over; the newest validated hand-over is open at once. */
export function EarlierHandoffs({ patientId, withoutLast }: EarlierHandoffsProps) {
  const pickLocalized = usePickLocalized();
  const handoffs = useQuery(handoffsProvider(patientId));
  const last = handoffs.data?.find(isValidated);
  if (withoutLast && last && handoffs.data?.length === 1) return null;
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
            .filter((row) => !(withoutLast && row === last))
            .map((row) => (
              <Handoff key={`${row.created_at} ${row.author}`} row={row} startsOpen={row === last} />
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
