import { useQuery } from '@tanstack/react-query';
import IcRoundArrowForward from '~icons/ic/round-arrow-forward';
import IcRoundBlock from '~icons/ic/round-block';
import IcRoundVerified from '~icons/ic/round-verified';
import type { EnrolmentBoardRow } from '../../../../contract/coverage/console';
import { usePage } from '../../../core/navigation/page_context';
import { usePickLocalized } from '../../../core/text/language';
import { DialogFrame } from '../../../core/ui/dialogs/dialog_frame';
import { ListRow } from '../../../core/ui/lists/list_row';
import { Spinner } from '../../../core/ui/pages/spinner';
import { useBriefWait } from '../../../core/ui/pages/use_brief_wait';
import { enrolmentStageLabel } from '../coverage_words';
import { insurerMembershipsProvider } from '../insurer/insurer_plans';
import { ApplicationAnswers } from './application_answers';
import { type EnrolmentDecision, enrolmentMoves } from './enrolments';
import { NumberOfOthers } from './number_of_others';

interface EnrolmentDecisionSheetProps {
  row: EnrolmentBoardRow;
  organisationId: string;
}

/** What can become of an application; the backend refuses what can't any more. Closes with what is chosen. */
export function EnrolmentDecisionSheet({ row, organisationId }: EnrolmentDecisionSheetProps) {
  const pickLocalized = usePickLocalized();
  const memberships = useQuery({ ...insurerMembershipsProvider(organisationId), refetchOnMount: false });
  const areAnswersComing = useBriefWait(memberships.isPending);
  const membership = memberships.data?.find((each) => each.insured_member_id === row.member_id);
  return (
    <DialogFrame title={[row.beneficiary ?? '', row.member_number ?? '—'].join(' • ')}>
      <p>{[row.offer ?? '', enrolmentStageLabel(pickLocalized, row.stage)].join(' • ')}</p>
      {areAnswersComing ? (
        <Spinner />
      ) : (
        <>
          {membership && <NumberOfOthers of={membership} organisationId={organisationId} />}
          <Steps />
          {membership && <ApplicationAnswers of={membership} />}
        </>
      )}
    </DialogFrame>
  );
}

function Steps() {
  const page = usePage();
  const pickLocalized = usePickLocalized();
  const choose = (decision: EnrolmentDecision) => () => page.close(decision);
  return (
    <>
      {enrolmentMoves.map((move) => (
        <ListRow
          key={move}
          leading={<IcRoundArrowForward />}
          title={enrolmentStageLabel(pickLocalized, move)}
          onPress={choose(move)}
        />
      ))}
      <ListRow
        leading={<IcRoundVerified />}
        tone="teal"
        title={pickLocalized('Activer la couverture', 'Activate coverage')}
        subtitle={pickLocalized(
          'Seulement si toutes les conditions sont remplies (paiement confirmé).',
          'Only when all conditions are met (payment confirmed).',
        )}
        onPress={choose('ACTIVATE')}
      />
      <ListRow
        leading={<IcRoundBlock />}
        tone="red"
        title={pickLocalized('Refuser', 'Refuse')}
        onPress={choose('REFUSE')}
      />
    </>
  );
}
