import IcOutlineBadge from '~icons/ic/outline-badge';
import type { FormItem } from '../../../core/form/form_item';
import { isDocumentNumber } from '../../access/identity/identity_document_types';

/** The document by which an applicant proves who she is. */
export const IdentityDocumentCapture: FormItem = {
  kind: 'section',
  icon: <IcOutlineBadge />,
  title: ["Pièce d'identité", 'Identity document'],
  items: [
    {
      kind: 'select',
      name: 'id_type',
      label: ['Type de pièce', 'Document type'],
      isLabelHidden: true,
      options: {
        NATIONAL_ID_CARD: ["Carte nationale d'identité", 'National identity card'],
        VOTER_CARD: ["Carte d'électeur", 'Voter card'],
        PASSPORT: ['Passeport', 'Passport'],
        OTHER_OFFICIAL_DOCUMENT: ['Autre pièce officielle', 'Other official document'],
      },
      assumed: 'NATIONAL_ID_CARD',
    },
    {
      when: ({ id_type }) => id_type === 'OTHER_OFFICIAL_DOCUMENT',
      kind: 'text',
      name: 'id_other_label',
      label: ['Nom de la pièce', 'Name of the document'],
      required: true,
    },
    {
      kind: 'text',
      name: 'id_number',
      label: ['Numéro de la pièce', 'Document number'],
      required: true,
      check: (number) => (isDocumentNumber(number) ? null : ['Numéro trop court.', 'Number too short.']),
    },
    {
      kind: 'expiry',
      name: 'id_expires',
      label: ["Date d'expiration (si indiquée)", 'Expiry date (if shown)'],
    },
    {
      kind: 'photo',
      name: 'id_front',
      label: ['Recto de la pièce', 'Front of the document'],
      tag: 'id',
      required: true,
    },
    { kind: 'photo', name: 'id_back', label: ['Verso de la pièce', 'Back of the document'], tag: 'id' },
  ],
};
