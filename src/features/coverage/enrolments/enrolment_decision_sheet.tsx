import IcRoundArrowForward from '~icons/ic/round-arrow-forward';
import IcRoundBlock from '~icons/ic/round-block';
import IcRoundVerified from '~icons/ic/round-verified';
import type { EnrolmentBoardRow } from '../../../../contract/coverage/console';
import { usePage } from '../../../core/navigation/page_context';
import { usePickLocalized } from '../../../core/text/language';
import { DialogFrame } from '../../../core/ui/dialogs/dialog_frame';
import { ListRow } from '../../../core/ui/lists/list_row';
import { enrolmentStageLabel } from '../coverage_words';
import { type EnrolmentDecision, enrolmentMoves } from './enrolments';

/** What can become of an application; all of it is offered at every stage. Closes with what is chosen. */
export function EnrolmentDecisionSheet({ row }: { row: EnrolmentBoardRow }) {
  const page = usePage();
  const pickLocalized = usePickLocalized();
  const choose = (decision: EnrolmentDecision) => () => page.close(decision);
  return (
    <DialogFrame title={[row.beneficiary, row.member_number].filter(Boolean).join(' • ')}>
      <p>{[row.offer, enrolmentStageLabel(pickLocalized, row.stage)].filter(Boolean).join(' • ')}</p>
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
    </DialogFrame>
  );
}
