import { type UseQueryOptions, useQuery } from '@tanstack/react-query';
import type { ReactNode } from 'react';
import type { AffiliationRow } from '../../../../contract/dossier/affiliations';
import { useKeptPlaces } from '../../../core/state/use_kept_places';
import { usePickLocalized } from '../../../core/text/language';
import buttons from '../../../core/ui/buttons/button_pair.module.css';
import { OutlinedButton } from '../../../core/ui/buttons/outlined_button';
import { TonalButton } from '../../../core/ui/buttons/tonal_button';
import { Card } from '../../../core/ui/lists/card';
import { CardColumns } from '../../../core/ui/lists/card_columns';
import { HeldHeight } from '../../../core/ui/lists/held_height';
import { ItemCard } from '../../../core/ui/lists/item_card';
import { ListRow } from '../../../core/ui/lists/list_row';
import { SectionTitle } from '../../../core/ui/lists/section_title';
import { AsyncContent } from '../../../core/ui/pages/async_content';
import { KeptRoom } from '../../../core/ui/pages/kept_room';
import { useAnswerAffiliation } from './affiliations';

/** Who works where, as one side sees it: a professional, or a facility. */
export interface AffiliationSide<Row extends AffiliationRow> {
  of: UseQueryOptions<Row[], Error, Row[], string[]> & { queryKey: string[] };
  /** Who reads the list, and answers what the other side has declared. */
  side: AffiliationRow['initiated_by'];
  icon: ReactNode;
  nameOf: (row: Row) => string | null;
  /** What stands before the department. */
  detailOf?: (row: Row) => string | null;
}

const factsOf = <Row extends AffiliationRow>({ detailOf }: AffiliationSide<Row>, row: Row) => [
  detailOf?.(row),
  row.service,
  row.function_title,
];

const joined = (facts: unknown[]): string => facts.filter(Boolean).join(' · ');

interface AffiliationListProps<Row extends AffiliationRow> extends AffiliationSide<Row> {
  /** That the other side hasn't answered yet. */
  waiting: string;
  empty: string;
  emptyHint?: string;
}

/** Everybody, also those who wait for an answer that is given further up the page. */
export function AffiliationList<Row extends AffiliationRow>(props: AffiliationListProps<Row>) {
  const { of, side, icon, nameOf, waiting, empty, emptyHint } = props;
  const pickLocalized = usePickLocalized();
  const stateOf = ({ status, initiated_by }: Row) => {
    if (status === 'CONFIRMED') return pickLocalized('Confirmé', 'Confirmed');
    if (status === 'DECLINED') return pickLocalized('Refusé', 'Declined');
    if (initiated_by === side) return waiting;
    return pickLocalized('À confirmer par vous, plus haut', 'Awaiting your confirmation, further up');
  };
  return (
    <AsyncContent
      of={useQuery(of)}
      isEmpty={(found) => found.length === 0}
      empty={empty}
      emptyHint={emptyHint}
    >
      {(found) => (
        <Card>
          {found.map((row) => (
            <ListRow
              key={row.affiliation_id}
              leading={icon}
              title={nameOf(row)}
              subtitle={joined([...factsOf(props, row), stateOf(row)])}
            />
          ))}
        </Card>
      )}
    </AsyncContent>
  );
}

interface AskedAffiliationsProps<Row extends AffiliationRow> extends AffiliationSide<Row> {
  /** What the other side says, and how one answers. */
  title: string;
}

/** What the other side has declared and waits for: it stands where the page begins, and takes no room otherwise. */
export function AskedAffiliations<Row extends AffiliationRow>(props: AskedAffiliationsProps<Row>) {
  const { of, side, icon, nameOf, title } = props;
  const pickLocalized = usePickLocalized();
  const rows = useQuery(of);
  const answerAffiliation = useAnswerAffiliation(of);
  const asked = (rows.data ?? []).filter(
    ({ status, initiated_by }) => status === 'PENDING' && initiated_by !== side,
  );
  const { shown, isListed, keepPlace } = useKeptPlaces(asked, ({ affiliation_id }) => affiliation_id);
  const isConfirmed = ({ affiliation_id: id }: Row) =>
    rows.data?.some(({ affiliation_id, status }) => affiliation_id === id && status === 'CONFIRMED');
  const send = (row: Row, accept: boolean) => {
    keepPlace(row);
    answerAffiliation.mutate({ affiliationId: row.affiliation_id, accept });
  };
  return (
    <KeptRoom of={rows} name={`asked_work.${side}`}>
      {shown.length > 0 && <SectionTitle title={title} />}
      <CardColumns>
        {shown.map((row) => {
          const isOpen = isListed(row);
          const answered = isConfirmed(row)
            ? pickLocalized('Confirmé', 'Confirmed')
            : pickLocalized('Refusé', 'Declined');
          return (
            <HeldHeight key={row.affiliation_id} isHeld={!isOpen}>
              <ItemCard
                leading={icon}
                title={nameOf(row) ?? ''}
                subtitle={joined([...factsOf(props, row), !isOpen && answered])}
              >
                {isOpen && (
                  <div className={buttons.pair}>
                    <OutlinedButton
                      label={pickLocalized('Refuser', 'Decline')}
                      disabled={answerAffiliation.isPending}
                      onPress={() => send(row, false)}
                    />
                    <TonalButton
                      label={pickLocalized('Accepter', 'Accept')}
                      disabled={answerAffiliation.isPending}
                      onPress={() => send(row, true)}
                    />
                  </div>
                )}
              </ItemCard>
            </HeldHeight>
          );
        })}
      </CardColumns>
    </KeptRoom>
  );
}
