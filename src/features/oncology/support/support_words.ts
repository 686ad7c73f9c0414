import type { SupportHelpType, SupportRequestStatus } from '../../../../contract/oncology/support';
import { vocabulary } from '../../../core/text/vocabulary';

/** What an organisation can help with, in the order in which it is offered. */
export const supportHelpTypes = vocabulary<SupportHelpType>(
  {
    PSYCHOLOGICAL: ['Soutien psychologique', 'Psychological support'],
    SOCIAL: ['Aide sociale', 'Social support'],
    FINANCIAL: ['Aide financière', 'Financial help'],
    NUTRITION: 'Nutrition',
    TRANSPORT: ['Transport vers les soins', 'Transport to care'],
    HOME_CARE: ['Aide à domicile', 'Home help'],
    PALLIATIVE: ['Soins palliatifs', 'Palliative care'],
    PEER_SUPPORT: ['Groupe de parole, pairs', 'Peer support group'],
    LEGAL: ['Aide juridique', 'Legal help'],
    OTHER: ['Autre aide', 'Other help'],
  },
  'OTHER',
);

export const supportStatuses = vocabulary<SupportRequestStatus>({
  SUBMITTED: ['envoyée', 'sent', 'orange'],
  ACCEPTED: ['acceptée', 'accepted', 'teal'],
  DECLINED: ['refusée', 'declined', 'red'],
  CLOSED: ['terminée', 'closed', 'grey'],
  CANCELLED: ['annulée', 'cancelled', 'grey'],
});

export const { label: supportHelpTypeLabel } = supportHelpTypes;
export const { label: supportRequestStatusLabel } = supportStatuses;
