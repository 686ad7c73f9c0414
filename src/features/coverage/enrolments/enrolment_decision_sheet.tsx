import { useQuery } from '@tanstack/react-query';
import IcRoundArrowForward from '~icons/ic/round-arrow-forward';
import IcRoundBlock from '~icons/ic/round-block';
import IcRoundVerified from '~icons/ic/round-verified';
import type { EnrolmentBoardRow } from '../../../../contract/coverage/console';
import type { EnrolmentRow } from '../../../../contract/coverage/memberships';
import { usePage } from '../../../core/navigation/page_context';
import { usePickLocalized } from '../../../core/text/language';
import { DialogFrame } from '../../../core/ui/dialogs/dialog_frame';
import { ListRow } from '../../../core/ui/lists/list_row';
import { Spinner } from '../../../core/ui/pages/spinner';
import { useBriefWait } from '../../../core/ui/pages/use_brief_wait';
import { enrolmentStageLabel } from '../coverage_words';
import { insurerMembershipsProvider } from '../insurer/insurer_plans';
import { ApplicationAnswers } from './application_answers';
import { type EnrolmentDecision, enrolmentMoves, offeredSteps } from './enrolments';

interface EnrolmentDecisionSheetProps {
  row: EnrolmentBoardRow;
  organisationId: string;
}

/** What can become of an application as it stands. Closes with what is chosen. */
export function EnrolmentDecisionSheet({ row, organisationId }: EnrolmentDecisionSheetProps) {
  const pickLocalized = usePickLocalized();
  const memberships = useQuery({ ...insurerMembershipsProvider(organisationId), refetchOnMount: false });
  const areAnswersComing = useBriefWait(memberships.isPending);
  const membership = memberships.data?.find((each) => each.insured_member_id === row.member_id) ?? null;
  return (
    <DialogFrame title={[row.beneficiary, row.member_number].filter(Boolean).join(' • ')}>
      <p>{[row.offer, enrolmentStageLabel(pickLocalized, row.stage)].filter(Boolean).join(' • ')}</p>
      {areAnswersComing ? <Spinner /> : <Steps membership={membership} organisationId={organisationId} />}
    </DialogFrame>
  );
}

/** Null where it isn't known. */
function Steps({ membership, organisationId }: { membership: EnrolmentRow | null; organisationId: string }) {
  const status = membership?.status ?? null;
  const steps = offeredSteps(status);
  const page = usePage();
  const pickLocalized = usePickLocalized();
  const choose = (decision: EnrolmentDecision) => () => page.close(decision);
  return (
    <>
      {membership && <ApplicationAnswers of={membership} organisationId={organisationId} />}
      {steps.moves &&
        enrolmentMoves.map((move) => (
          <ListRow
            key={move}
            leading={<IcRoundArrowForward />}
            title={enrolmentStageLabel(pickLocalized, move)}
            onPress={choose(move)}
          />
        ))}
      {status === 'PENDING_PATIENT_CONSENT' && (
        <p>
          {pickLocalized(
            "La couverture peut être activée quand la personne a accepté l'adhésion.",
            'Coverage can be activated once the person has agreed to the membership.',
          )}
        </p>
      )}
      {steps.comeBack && (
        <ListRow
          leading={<IcRoundVerified />}
          tone="teal"
          title={pickLocalized('Réactiver la couverture', 'Activate coverage again')}
          subtitle={pickLocalized(
            'Sans nouveau délai de carence. Les jours sans couverture ne sont pas remboursés.',
            "Without another waiting period. The days without cover aren't paid.",
          )}
          onPress={choose('ACTIVATE')}
        />
      )}
      {steps.activate && (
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
      )}
      {steps.refuse && (
        <ListRow
          leading={<IcRoundBlock />}
          tone="red"
          title={pickLocalized('Refuser', 'Refuse')}
          onPress={choose('REFUSE')}
        />
      )}
    </>
  );
}
