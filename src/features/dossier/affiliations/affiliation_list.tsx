import { type UseQueryOptions, useQuery } from '@tanstack/react-query';
import type { ReactNode } from 'react';
import IcRoundCheck from '~icons/ic/round-check';
import IcRoundClose from '~icons/ic/round-close';
import type { AffiliationRow } from '../../../../contract/dossier/affiliations';
import { useKeptPlaces } from '../../../core/state/use_kept_places';
import { usePickLocalized } from '../../../core/text/language';
import { toneStyle } from '../../../core/text/tone';
import { labelled } from '../../../core/text/wording';
import buttons from '../../../core/ui/buttons/button_pair.module.css';
import { IconButton } from '../../../core/ui/buttons/icon_button';
import { OutlinedButton } from '../../../core/ui/buttons/outlined_button';
import { TonalButton } from '../../../core/ui/buttons/tonal_button';
import { WhatAbout } from '../../../core/ui/buttons/what_about';
import { Card } from '../../../core/ui/lists/card';
import { CardColumns } from '../../../core/ui/lists/card_columns';
import { HeldHeight } from '../../../core/ui/lists/held_height';
import { ItemCard } from '../../../core/ui/lists/item_card';
import { ListRow } from '../../../core/ui/lists/list_row';
import { SectionTitle } from '../../../core/ui/lists/section_title';
import { AsyncContent } from '../../../core/ui/pages/async_content';
import { KeptRoom } from '../../../core/ui/pages/kept_room';
import { LeadDown } from '../../../core/ui/pages/lead_down';
import styles from './affiliation_list.module.css';
import { isAsked, useAnswerAffiliation } from './affiliations';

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

const listId = (side: AffiliationRow['initiated_by']) => `work-${side}`;

/** Everybody; whoever asks is answered in her line. */
export function AffiliationList<Row extends AffiliationRow>(props: AffiliationListProps<Row>) {
  const { of, side, icon, nameOf, waiting, empty, emptyHint } = props;
  const pickLocalized = usePickLocalized();
  const answerAffiliation = useAnswerAffiliation(of);
  const stateOf = ({ status, initiated_by }: Row) => {
    if (status === 'CONFIRMED') return pickLocalized('Confirmé', 'Confirmed');
    if (status === 'DECLINED') return pickLocalized('Refusé', 'Declined');
    if (initiated_by === side) return waiting;
    return pickLocalized('À confirmer par vous', 'Awaiting your confirmation');
  };
  const answerButton = (row: Row, accept: boolean) => (
    <span className={styles.answer} style={toneStyle(accept ? 'teal' : 'red')}>
      <IconButton
        label={accept ? pickLocalized('Accepter', 'Accept') : pickLocalized('Refuser', 'Decline')}
        icon={accept ? <IcRoundCheck /> : <IcRoundClose />}
        disabled={answerAffiliation.isPending}
        onPress={() => answerAffiliation.mutate({ affiliationId: row.affiliation_id, accept })}
      />
    </span>
  );
  return (
    <AsyncContent
      of={useQuery(of)}
      isEmpty={(found) => found.length === 0}
      empty={empty}
      emptyHint={emptyHint}
    >
      {(found) => (
        <div id={listId(side)} tabIndex={-1}>
          <Card>
            {found.map((row) => (
              <WhatAbout key={row.affiliation_id} value={nameOf(row)}>
                <ListRow
                  leading={icon}
                  title={nameOf(row)}
                  subtitle={joined([...factsOf(props, row), stateOf(row)])}
                  action={
                    isAsked(row, side) && (
                      <>
                        {answerButton(row, false)}
                        {answerButton(row, true)}
                      </>
                    )
                  }
                />
              </WhatAbout>
            ))}
          </Card>
        </div>
      )}
    </AsyncContent>
  );
}

/** On top of a file that ends with the list. */
export function LeadToAsked<Row extends AffiliationRow>({
  of,
  side,
}: Pick<AffiliationSide<Row>, 'of' | 'side'>) {
  const pickLocalized = usePickLocalized();
  const count = (useQuery(of).data ?? []).filter((row) => isAsked(row, side)).length;
  if (count === 0) return null;
  const label = pickLocalized('À confirmer par vous', 'Awaiting your confirmation');
  return <LeadDown label={labelled(pickLocalized, label, count)} to={listId(side)} />;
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
  const asked = (rows.data ?? []).filter((row) => isAsked(row, side));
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
