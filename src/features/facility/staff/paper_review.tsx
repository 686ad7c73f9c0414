import IcRoundBlock from '~icons/ic/round-block';
import IcRoundCheckCircle from '~icons/ic/round-check-circle';
import type { StaffDocumentRow } from '../../../../contract/facility/staff_declarations';
import { callAppRpc } from '../../../core/backend/backend';
import { promptText } from '../../../core/form/text_prompts';
import { usePage } from '../../../core/navigation/page_context';
import { pushView } from '../../../core/navigation/page_stack';
import { usePickLocalized } from '../../../core/text/language';
import { DialogFrame } from '../../../core/ui/dialogs/dialog_frame';
import { ListRow } from '../../../core/ui/lists/list_row';
import { explainStaffRefusal } from './staff_words';
import { useDeclarationAction } from './use_declaration_action';

/** Lets a manager accept or refuse a paper. */
export function useReviewPaper(): (paper: StaffDocumentRow) => Promise<void> {
  const pickLocalized = usePickLocalized();
  const { mutateAsync } = useDeclarationAction();
  return async (paper) => {
    const isAccepted = await pushView<boolean>(<PaperReviewSheet paper={paper} />, 'sheet');
    if (isAccepted === undefined) return;
    const answer = (p_note: string | null) =>
      callAppRpc('review_staff_document', { p_document: paper.id, p_accept: isAccepted, p_note });
    if (isAccepted) {
      // What went wrong has been told.
      await mutateAsync(() => answer(null)).catch(() => {});
      return;
    }
    await promptText({
      keptAs: `refuse_staff_paper ${paper.id}`,
      title: pickLocalized('Motif du refus', 'Rejection reason'),
      about: paper.label,
      label: pickLocalized(
        'Motif (une nouvelle pièce pourra être déposée)',
        'Reason (a new document can be uploaded)',
      ),
      required: true,
      explain: explainStaffRefusal,
      send: answer,
    });
  };
}

function PaperReviewSheet({ paper }: { paper: StaffDocumentRow }) {
  const page = usePage();
  const pickLocalized = usePickLocalized();
  return (
    <DialogFrame title={paper.label}>
      <p>
        {pickLocalized(
          "Contrôle interne de conformité : il ne certifie pas l'authenticité du document.",
          'Internal compliance check: it does not certify authenticity.',
        )}
      </p>
      <ListRow
        leading={<IcRoundCheckCircle />}
        tone="teal"
        title={pickLocalized('Accepter', 'Accept')}
        onPress={() => page.close(true)}
      />
      <ListRow
        leading={<IcRoundBlock />}
        tone="red"
        title={pickLocalized('Refuser (motif)', 'Reject (reason)')}
        onPress={() => page.close(false)}
      />
    </DialogFrame>
  );
}
