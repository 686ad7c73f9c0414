import type { OrganisationType } from '../../contract/dossier/organisation';
import type { VerificationStatus } from '../../contract/dossier/verification';
import type { FacilityDocumentState } from '../../contract/facility/documents';
import type { FacilityServiceStatus } from '../../contract/facility/services';
import type { StaffCategory, StaffStatus } from '../../contract/facility/staff';

/** How the documents of a facility name what is stored as a code. */
export const organisationTypes: Record<OrganisationType, string> = {
  HOSPITAL: 'Hôpital',
  CLINIC: 'Clinique',
  HEALTH_CENTER: 'Centre de santé',
  PHARMACY: 'Pharmacie',
  LABORATORY: 'Laboratoire',
  IMAGING_CENTER: "Centre d'imagerie",
  AMBULANCE_SERVICE: "Service d'ambulances",
  INSURANCE: 'Assurance',
  MUTUAL: 'Mutuelle',
};

export const approvals: Record<VerificationStatus, string> = {
  PENDING: 'Dossier commencé',
  DOCUMENTS_SUBMITTED: 'Pièces déposées',
  UNDER_REVIEW: 'En vérification',
  CORRECTIONS_REQUIRED: 'Corrections demandées',
  VERIFIED: 'Vérifié',
  REJECTED: 'Refusé',
  SUSPENDED: 'Suspendu',
  REVOKED: 'Retiré',
  EXPIRED: 'Expiré',
};

export const serviceStates: Record<FacilityServiceStatus, string> = {
  ACTIVE: 'Actif',
  TEMPORARILY_CLOSED: 'Fermé temporairement',
  IN_PREPARATION: 'En préparation',
  UNAVAILABLE: 'Indisponible',
};

export const documentStates: Record<FacilityDocumentState, string> = {
  MISSING: 'Manquante',
  SUBMITTED: 'Déposée',
  UNDER_REVIEW: 'En vérification',
  ACCEPTED: 'Acceptée',
  REJECTED: 'Refusée',
  CORRECTIONS_REQUIRED: 'Corrections demandées',
  EXPIRED: 'Expirée',
  TO_RENEW: 'À renouveler',
};

export const staffStates: Record<StaffStatus, string> = {
  DRAFT: 'Brouillon',
  INCOMPLETE: 'À compléter',
  SUBMITTED: 'Soumise',
  UNDER_REVIEW: 'En vérification',
  INFO_REQUESTED: 'Complément demandé',
  APPROVED: 'Approuvée',
  REJECTED: 'Refusée',
  SUSPENDED: 'Suspendue',
  ENDED: 'Terminée',
};

export const staffCategories: Record<StaffCategory, string> = {
  GENERAL_PRACTITIONER: 'Médecin généraliste',
  SPECIALIST: 'Médecin spécialiste',
  NURSE: 'Infirmier ou infirmière',
  MIDWIFE: 'Sage-femme',
  LAB: 'Laboratoire',
  PHARMACIST: 'Pharmacien ou pharmacienne',
  TECHNICIAN: 'Technicien ou technicienne',
  INTERN: 'Interne',
  RESIDENT: 'Résident ou résidente',
  TRAINEE: 'Stagiaire',
  ADMIN: 'Administration',
  OTHER: 'Autre fonction',
};
