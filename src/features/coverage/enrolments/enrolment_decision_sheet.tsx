import IcRoundArrowForward from '~icons/ic/round-arrow-forward';
import IcRoundBlock from '~icons/ic/round-block';
import IcRoundVerified from '~icons/ic/round-verified';
import type { EnrolmentBoardRow } from '../../../../contract/coverage/console';
import type { EnrolmentRow } from '../../../../contract/coverage/memberships';
import { usePage } from '../../../core/navigation/page_context';
import { usePickLocalized } from '../../../core/text/language';
import { DialogFrame } from '../../../core/ui/dialogs/dialog_frame';
import { ListRow } from '../../../core/ui/lists/list_row';
import { enrolmentStageLabel } from '../coverage_words';
import { ApplicationAnswers } from './application_answers';
import { type EnrolmentDecision, enrolmentMoves, offeredSteps } from './enrolments';

interface EnrolmentDecisionSheetProps {
  row: EnrolmentBoardRow;
  /** Null as long as it isn't known. */
  membership: EnrolmentRow | null;
}

/** What can become of an application as it stands. Closes with what is chosen. */
export function EnrolmentDecisionSheet({ row, membership }: EnrolmentDecisionSheetProps) {
  const status = membership?.status ?? null;
  const steps = offeredSteps(status);
  const page = usePage();
  const pickLocalized = usePickLocalized();
  const choose = (decision: EnrolmentDecision) => () => page.close(decision);
  return (
    <DialogFrame title={[row.beneficiary, row.member_number].filter(Boolean).join(' • ')}>
      <p>{[row.offer, enrolmentStageLabel(pickLocalized, row.stage)].filter(Boolean).join(' • ')}</p>
      {membership && <ApplicationAnswers of={membership} />}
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
    </DialogFrame>
  );
}
