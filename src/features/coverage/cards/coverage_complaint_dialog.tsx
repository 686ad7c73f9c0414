import { callAppRpc } from '../../../core/backend/backend';
import { refusalSentences } from '../../../core/errors/refusal';
import { FormDialog } from '../../../core/form/form_dialog';
import type { Questions } from '../../../core/form/form_item';
import { usePickLocalized } from '../../../core/text/language';
import { myCoverageProvider } from './my_coverage';

const questions = [
  { kind: 'text', name: 'subject', label: ['Objet', 'Subject'] },
  { kind: 'text', name: 'message', label: 'Message', lines: 3 },
] as const satisfies Questions;

const explainComplaint = refusalSentences({
  FIELDS_MISSING: ["Écrivez l'objet et votre message.", 'Write the subject and your message.'],
});

/** Asks an insurer something, or complains; the answer stands below the card. */
export function CoverageComplaintDialog({ memberId }: { memberId: string }) {
  const pickLocalized = usePickLocalized();
  return (
    <FormDialog
      name="coverage complaint"
      about={memberId}
      title={pickLocalized('Réclamation ou question', 'Complaint or question')}
      saveLabel={pickLocalized('Envoyer', 'Send')}
      questions={questions}
      explain={explainComplaint}
      save={({ subject, message }, { createOnce }) =>
        createOnce(
          {
            list: { ...myCoverageProvider, queryKey: ['complaints_now', memberId], gcTime: 0 },
            rowsOf: (cards) =>
              cards.find(({ card }) => card.member_id === memberId)?.detail?.complaints ?? [],
            isSame: (row, sent) => row.subject === sent.p_subject,
            create: (sent) => callAppRpc('submit_coverage_complaint', sent),
          },
          { p_member: memberId, p_subject: subject, p_message: message },
        )
      }
    />
  );
}
