import { useMutation, useQuery } from '@tanstack/react-query';
import { useState } from 'react';
import IcRoundChevronRight from '~icons/ic/round-chevron-right';
import type { EnrolmentBoardRow } from '../../../../contract/coverage/console';
import { promptText } from '../../../core/form/text_prompts';
import { pushView } from '../../../core/navigation/page_stack';
import { showMessageSnack } from '../../../core/navigation/snack';
import { usePickLocalized } from '../../../core/text/language';
import { useFormat } from '../../../core/text/use_format';
import { useWording } from '../../../core/text/wording';
import { ChoiceChips } from '../../../core/ui/fields/choice_chips';
import { CardColumns } from '../../../core/ui/lists/card_columns';
import { ListRow } from '../../../core/ui/lists/list_row';
import { EmptyNote } from '../../../core/ui/pages/empty_note';
import { PageBody } from '../../../core/ui/pages/page_body';
import { Spinner } from '../../../core/ui/pages/spinner';
import { CoverageContent } from '../coverage_content';
import { enrolmentStageLabel, whereMembersComeFrom } from '../coverage_words';
import { insurerMembershipsProvider } from '../insurer/insurer_plans';
import { EnrolmentDecisionSheet } from './enrolment_decision_sheet';
import {
  type EnrolmentDecision,
  enrolmentBoardProvider,
  explainEnrolment,
  useEnrolmentDecision,
} from './enrolments';

const everything = '';

/** Applications for membership, which an insurer or mutual moves on, activates or refuses. */
export function EnrolmentBoard({ organisationId }: { organisationId: string }) {
  const pickLocalized = usePickLocalized();
  const format = useFormat();
  const text = useWording();
  const board = useQuery(enrolmentBoardProvider(organisationId));
  const { refetch: reloadEnrolmentBoard } = board;
  // Read ahead for whoever opens one of them.
  useQuery(insurerMembershipsProvider(organisationId));
  const decide = useEnrolmentDecision(organisationId);
  const [filter, setFilter] = useState<string>(everything);
  const { mutate, isPending, variables } = useMutation({
    mutationFn: ({ memberId, decision }: { memberId: string; decision: EnrolmentDecision }) =>
      decide(memberId, decision, null),
    onError: (failure) => showMessageSnack(text(explainEnrolment(failure))),
  });

  const decideEnrolment = async (row: EnrolmentBoardRow) => {
    const decision = await pushView<EnrolmentDecision>(
      <EnrolmentDecisionSheet row={row} organisationId={organisationId} />,
      'sheet',
    );
    if (!decision) return;
    const memberId = row.member_id;
    if (decision !== 'DOCUMENTS_REQUESTED' && decision !== 'REFUSE') {
      mutate({ memberId, decision });
      return;
    }
    const documents = enrolmentStageLabel(pickLocalized, 'DOCUMENTS_REQUESTED');
    const isRefusal = decision === 'REFUSE';
    await promptText({
      keptAs: `enrolment ${decision} ${memberId}`,
      title: isRefusal ? pickLocalized('Refus', 'Refusal') : documents,
      about: row.beneficiary,
      label: isRefusal
        ? pickLocalized('Motif (communiqué au demandeur)', 'Reason (shared with applicant)')
        : documents,
      required: true,
      explain: explainEnrolment,
      send: (note) => decide(memberId, decision, note),
    });
  };

  const chipsFor = (rows: readonly EnrolmentBoardRow[]) => [
    { value: everything, label: `${pickLocalized('Toutes', 'All')} (${rows.length})` },
    ...[...new Set(rows.map(({ stage }) => stage))].sort().map((stage) => ({
      value: stage as string,
      label: `${enrolmentStageLabel(pickLocalized, stage)} (${rows.filter((row) => row.stage === stage).length})`,
    })),
  ];
  return (
    <PageBody onRefresh={reloadEnrolmentBoard} wide>
      <CoverageContent of={board}>
        {(rows) => {
          const chips = chipsFor(rows);
          // The last one of a stage may have moved on.
          const shown = chips.some(({ value }) => value === filter) ? filter : everything;
          return (
            <>
              <ChoiceChips
                label={pickLocalized('Étape', 'Stage')}
                isLabelHidden
                options={chips}
                value={shown}
                onChange={setFilter}
              />
              <CardColumns inRows>
                {rows
                  .filter(({ stage }) => shown === everything || stage === shown)
                  .map((row) => (
                    <ListRow
                      key={row.member_id}
                      title={[row.beneficiary ?? '', row.member_number ?? '—'].join(' • ')}
                      subtitle={[
                        enrolmentStageLabel(pickLocalized, row.stage),
                        row.offer ?? '',
                        format.date(row.created_at),
                        row.last_note,
                      ]
                        .filter((part) => part != null)
                        .join(' • ')}
                      trailing={
                        isPending && variables.memberId === row.member_id ? (
                          <Spinner />
                        ) : (
                          <IcRoundChevronRight />
                        )
                      }
                      disabled={isPending}
                      onPress={() => void decideEnrolment(row)}
                    />
                  ))}
              </CardColumns>
              {rows.length === 0 && <EmptyNote>{text(whereMembersComeFrom)}</EmptyNote>}
            </>
          );
        }}
      </CoverageContent>
    </PageBody>
  );
}
