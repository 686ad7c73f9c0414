import IcOutlineBadge from '~icons/ic/outline-badge';
import type { FormItem } from '../../../core/form/form_item';
import { identityDocumentQuestions } from '../../access/identity/identity_document_questions';

/** The document by which an applicant proves who she is. */
export const IdentityDocumentCapture: FormItem = {
  kind: 'section',
  icon: <IcOutlineBadge />,
  title: ["Pièce d'identité", 'Identity document'],
  items: identityDocumentQuestions({
    type: 'id_type',
    otherLabel: 'id_other_label',
    number: 'id_number',
    expires: 'id_expires',
    front: 'id_front',
    back: 'id_back',
  }),
};
