import { queryOptions, useQueryClient } from '@tanstack/react-query';
import type { EnrolmentBoardRow, EnrolmentMove } from '../../../../contract/coverage/console';
import type { EnrolmentRow } from '../../../../contract/coverage/memberships';
import { callAppRpc } from '../../../core/backend/backend';
import { refusalSentences } from '../../../core/errors/refusal';
import { growingList } from '../growing_list';
import { insurerMembershipsProvider } from '../insurer/insurer_plans';

/** What an insurer or mutual has been asked for. */
export const enrolmentBoardProvider = (organisationId: string) =>
  queryOptions({
    queryKey: ['insurer_enrollment_board', organisationId],
    queryFn: async () => (await callAppRpc('insurer_enrollment_board', { p_org: organisationId })) ?? [],
    ...growingList,
  });

/** The steps before a membership is activated or refused. */
export const enrolmentMoves = [
  'IN_REVIEW',
  'DOCUMENTS_REQUESTED',
  'ACCEPTED',
  'AWAITING_PAYMENT',
] as const satisfies EnrolmentMove[];

export const isUndecided = ({ stage }: Pick<EnrolmentBoardRow, 'stage'>): boolean =>
  stage === 'NEW' || enrolmentMoves.some((move) => move === stage);

const plainNumber = ({ member_number }: EnrolmentRow) =>
  (member_number ?? '').toUpperCase().replace(/[^A-Z0-9]/g, '');

const hasNumber = ({ status }: EnrolmentRow) => status !== 'DECLINED' && status !== 'CANCELLED';

/** Whoever types the number of another member would be covered in her place. */
export const othersWithNumberOf = (enrolment: EnrolmentRow, all: readonly EnrolmentRow[]): EnrolmentRow[] =>
  all.filter(
    (each) =>
      each.insured_member_id !== enrolment.insured_member_id &&
      each.record_number !== enrolment.record_number &&
      hasNumber(each) &&
      plainNumber(each) !== '' &&
      plainNumber(each) === plainNumber(enrolment),
  );

export type EnrolmentDecision = EnrolmentMove | 'ACTIVATE' | 'REFUSE';

export const explainEnrolment = refusalSentences({
  ALREADY_DECIDED: [
    'Cette adhésion est déjà décidée : elle ne change plus ici.',
    'This membership has already been decided: it no longer changes here.',
  ],
  MEMBER_CONSENT_MISSING: [
    "La personne n'a pas encore accepté cette adhésion : attendez sa réponse.",
    'The person has not agreed to this membership yet: wait for their answer.',
  ],
});

/** Takes a step; whatever came of it, the board then shows what is true. */
export function useEnrolmentDecision(organisationId: string) {
  const holders = useQueryClient();
  return async (memberId: string, decision: EnrolmentDecision, note: string | null) => {
    const member = { p_member: memberId, p_note: note };
    try {
      if (decision === 'ACTIVATE' || decision === 'REFUSE')
        await callAppRpc('activate_insured_member', { ...member, p_accept: decision === 'ACTIVATE' });
      else await callAppRpc('set_enrollment_stage', { ...member, p_stage: decision });
    } finally {
      void holders.invalidateQueries(enrolmentBoardProvider(organisationId));
      void holders.invalidateQueries(insurerMembershipsProvider(organisationId));
    }
  };
}
