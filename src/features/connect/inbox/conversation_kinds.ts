import type { ConversationContext } from '../../../../contract/connect/conversations';
import { vocabulary } from '../../../core/text/vocabulary';

export const conversationKindLabel = vocabulary<Exclude<ConversationContext, 'SUPPORT'>>(
  {
    PATIENT_CARE: ['Équipe de soins', 'Care team'],
    PRIVATE_DOCTOR: ['Médecin privé', 'Private doctor'],
    CARE_TEAM: ['Concertation', 'Case discussion'],
    PROFESSIONAL_ADVICE: ["Demande d'avis", 'Advice request'],
    CONSULTATION: ['Rendez-vous', 'Appointment'],
    PRESCRIPTION: ['Ordonnance', 'Prescription'],
    PHARMACY: ['Pharmacie', 'Pharmacy'],
    LABORATORY: ['Laboratoire', 'Laboratory'],
    INSURANCE: ['Assurance / mutuelle', 'Insurance / mutual'],
    FACILITY: ['Hôpital / clinique', 'Hospital / clinic'],
    FACILITY_STAFF: ['Équipe de la structure', 'Facility staff'],
    EMERGENCY: ['Urgence', 'Emergency'],
    DIRECTORY_INQUIRY: ['Annuaire', 'Directory'],
  },
  ['Assistance', 'Support'],
).label;
