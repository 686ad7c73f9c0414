import type { PayeeDocumentRow, PayeeDossierStatus } from '../../../../contract/payments';
import { vocabulary } from '../../../core/text/vocabulary';
import type { Wording } from '../../../core/text/wording';

const pending = ['en attente', 'pending'] as const;
const paidOut = ['versé', 'paid out'] as const;
const cancelled = ['annulé', 'cancelled'] as const;

export const { label: paymentMovementStatusLabel } = vocabulary({
  succeeded: ['reçu', 'received'],
  pending,
  processing: pending,
  created: pending,
  failed: ['échoué', 'failed'],
  refunded: ['remboursé', 'refunded'],
  refund_pending: ['remboursement en cours', 'refund pending'],
  PAID: paidOut,
  CONFIRMED: paidOut,
  PREPARED: ['versement préparé', 'payout prepared'],
  CANCELLED: cancelled,
  cancelled,
});

export const { label: payeeDossierStatusLabel } = vocabulary<PayeeDossierStatus>({
  DRAFT: ['Dossier en préparation', 'Dossier in preparation'],
  UNDER_REVIEW: ['Dossier en cours de vérification', 'Dossier under review'],
  VALIDATED: ['Dossier validé, envoi à Kelapo en cours', 'Dossier validated, sending to Kelapo'],
  TRANSMITTED: ['Dossier transmis à Kelapo', 'Dossier sent to Kelapo'],
  EXTENSION_ACTIVE: ['Extension de paiement active', 'Payment extension active'],
  REJECTED: ['Dossier à compléter', 'Dossier to be completed'],
  SUSPENDED: ['Extension suspendue', 'Extension suspended'],
});

export const { label: payeeRequestStatusLabel } = vocabulary({
  SUBMITTED: ['envoyée', 'sent'],
  APPROVED: ['acceptée', 'accepted'],
  REJECTED: ['refusée', 'refused'],
});

/** What Kelapo has decided counts before what Tuvela has. */
export function payeeDocumentStatusLabel(
  tuvelaStatus: PayeeDocumentRow['tuvela_status'],
  kelapoStatus: PayeeDocumentRow['kelapo_status'],
): Wording {
  if (kelapoStatus === 'VERIFIED') return ['Vérifiée (Tuvela et Kelapo)', 'Verified (Tuvela and Kelapo)'];
  if (kelapoStatus === 'REJECTED') return ['Refusée — à remplacer', 'Rejected — to be replaced'];
  if (tuvelaStatus === 'ACCEPTED' || tuvelaStatus === 'NOT_APPLICABLE')
    return ['Vérifiée par Tuvela, contrôle Kelapo en cours', 'Verified by Tuvela, Kelapo check in progress'];
  if (tuvelaStatus === 'CORRECTIONS_REQUIRED') return ['Correction demandée', 'Correction requested'];
  return ['En cours de vérification par Tuvela', 'Being verified by Tuvela'];
}

/** Whether somebody has to send another document in its place. */
export const isRefused = ({ tuvela_status, kelapo_status }: PayeeDocumentRow): boolean =>
  kelapo_status === 'REJECTED' || (kelapo_status !== 'VERIFIED' && tuvela_status === 'CORRECTIONS_REQUIRED');

export const { label: payeeDocumentLabel } = vocabulary({
  NATIONAL_ID_CARD: ["Carte nationale d'identité", 'National ID card'],
  VOTER_CARD: ["Carte d'électeur", 'Voter card'],
  PASSPORT: ['Passeport', 'Passport'],
  OTHER_OFFICIAL_DOCUMENT: ["Pièce d'identité", 'Identity document'],
  DOCTOR_MEDICAL_DIPLOMA: ['Diplôme de médecine', 'Medical degree'],
  DOCTOR_CNOM_REGISTRATION: ['Inscription au CNOM', 'CNOM registration'],
  DOCTOR_SPECIALIST_TITLE: ['Titre de spécialiste', 'Specialist title'],
  REGULATED_DIPLOMA_OR_LICENSE: ['Diplôme ou licence', 'Degree or licence'],
  REGULATED_REGISTRATION_OR_AUTHORIZATION: ["Autorisation d'exercer", 'Authorisation to practise'],
  PROFESSIONAL_QUALIFICATION: ['Justificatif de qualification', 'Proof of qualification'],
  ORG_LEGAL_EXISTENCE: ["Preuve d'existence légale", 'Proof of legal existence'],
  ORG_REPRESENTATIVE_MANDATE: ['Mandat du gérant', 'Mandate of the manager'],
  ORG_PHYSICAL_ADDRESS: ["Justificatif d'adresse", 'Proof of address'],
  CARE_FACILITY_OPERATING_AUTHORIZATION: ['Autorisation de fonctionnement', 'Operating authorisation'],
  LABORATORY_AUTHORIZATION: ['Autorisation du laboratoire', 'Laboratory authorisation'],
  LAB_RESULT_VALIDATORS: ['Personnes qui valident les résultats', 'People who validate results'],
  PHARMACY_AUTHORIZATION: ['Autorisation de la pharmacie', 'Pharmacy authorisation'],
  PHARMACY_RESPONSIBLE_PHARMACIST: ['Pharmacien responsable', 'Responsible pharmacist'],
  AMBULANCE_OPERATOR_AUTHORIZATION: ["Autorisation de l'exploitant", 'Operator authorisation'],
  AMBULANCE_VEHICLES_AND_CREWS: ['Véhicules et équipages', 'Vehicles and crews'],
});
