import { type UseQueryOptions, useQuery } from '@tanstack/react-query';
import type { ReactNode } from 'react';
import type { AffiliationRow } from '../../../../contract/dossier/affiliations';
import { usePickLocalized } from '../../../core/text/language';
import { TextButton } from '../../../core/ui/buttons/text_button';
import { TonalButton } from '../../../core/ui/buttons/tonal_button';
import { Card } from '../../../core/ui/lists/card';
import { ListRow } from '../../../core/ui/lists/list_row';
import { AsyncContent } from '../../../core/ui/pages/async_content';
import styles from './affiliation_list.module.css';
import { useAnswerAffiliation } from './affiliations';

interface AffiliationListProps<Row extends AffiliationRow> {
  of: UseQueryOptions<Row[], Error, Row[], string[]> & { queryKey: string[] };
  /** Who reads the list, and answers what the other side has declared. */
  side: AffiliationRow['initiated_by'];
  icon: ReactNode;
  nameOf: (row: Row) => string | null;
  /** What stands before the department. */
  detailOf?: (row: Row) => string | null;
  /** That the other side hasn't answered yet. */
  waiting: string;
  empty: string;
  emptyHint?: string;
}

/** Who works where, as a professional and a facility see it. */
export function AffiliationList<Row extends AffiliationRow>(props: AffiliationListProps<Row>) {
  const { of, side, icon, nameOf, detailOf, waiting, empty, emptyHint } = props;
  const pickLocalized = usePickLocalized();
  const rows = useQuery(of);
  const answerAffiliation = useAnswerAffiliation(of);
  const stateOf = ({ status, initiated_by }: Row) => {
    if (status === 'CONFIRMED') return pickLocalized('Confirmé', 'Confirmed');
    if (initiated_by === side) return waiting;
    return pickLocalized('À confirmer par vous', 'Awaiting your confirmation');
  };
  return (
    <AsyncContent of={rows} isEmpty={(found) => found.length === 0} empty={empty} emptyHint={emptyHint}>
      {(found) => (
        <Card>
          {found.map((row) => {
            const { affiliation_id: affiliationId, service, function_title, status, initiated_by } = row;
            const isAsked = status === 'PENDING' && initiated_by !== side;
            return (
              <ListRow
                key={affiliationId}
                leading={icon}
                title={nameOf(row)}
                subtitle={[detailOf?.(row), service, function_title, stateOf(row)]
                  .filter(Boolean)
                  .join(' · ')}
                action={
                  isAsked && (
                    <div className={styles.answers}>
                      <TextButton
                        label={pickLocalized('Refuser', 'Decline')}
                        danger
                        disabled={answerAffiliation.isPending}
                        onPress={() => answerAffiliation.mutate({ affiliationId, accept: false })}
                      />
                      <TonalButton
                        label={pickLocalized('Accepter', 'Accept')}
                        disabled={answerAffiliation.isPending}
                        onPress={() => answerAffiliation.mutate({ affiliationId, accept: true })}
                      />
                    </div>
                  )
                }
              />
            );
          })}
        </Card>
      )}
    </AsyncContent>
  );
}
