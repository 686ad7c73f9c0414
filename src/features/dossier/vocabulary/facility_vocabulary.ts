import type { OrganisationType } from '../../../../contract/dossier/organisation';
import { vocabulary } from '../../../core/text/vocabulary';
import type { Wording } from '../../../core/text/wording';

/** What describes an organisation: the codes that the backend knows, in the order in which they are offered. */

/** For accounts that choose between types; the others have a single one, which is never asked. */
const organisationKinds = {
  HOSPITAL: ['Hôpital', 'Hospital'],
  CLINIC: ['Clinique', 'Clinic'],
  HEALTH_CENTER: ['Centre de santé', 'Health centre'],
  LABORATORY: ['Laboratoire', 'Laboratory'],
  INSURANCE: ['Assurance', 'Insurer'],
  MUTUAL: ['Mutuelle', 'Mutual'],
} satisfies Partial<Record<OrganisationType, Wording>>;

/** What every type is called, for choosers and lists. */
export const organisationTypes: Readonly<Record<OrganisationType, Wording>> = {
  ...organisationKinds,
  PHARMACY: ['Pharmacie', 'Pharmacy'],
  IMAGING_CENTER: ["Centre d'imagerie", 'Imaging centre'],
  AMBULANCE_SERVICE: ["Service d'ambulances", 'Ambulance service'],
};

/** The name of a type, or the text itself when somebody wrote one in her own words. */
export const organisationTypeText = vocabulary(organisationTypes).label;

/** Whether patients are cared for there. */
export const isCareFacilityType = (type: unknown): boolean =>
  type === 'HOSPITAL' || type === 'CLINIC' || type === 'HEALTH_CENTER';

interface FacilityKind {
  label: Wording;
  /** The type of organisation under which such a facility applies. */
  category: OrganisationType;
}

const facilityKind = (french: string, english: string, category: OrganisationType): FacilityKind => ({
  label: [french, english],
  category,
});

/** What the account of a hospital can stand for. */
export const FacilityType = {
  GENERAL_HOSPITAL: facilityKind('Hôpital général', 'General hospital', 'HOSPITAL'),
  SPECIALIZED_HOSPITAL: facilityKind('Hôpital spécialisé', 'Specialised hospital', 'HOSPITAL'),
  CLINIC: facilityKind('Clinique', 'Clinic', 'CLINIC'),
  POLYCLINIC: facilityKind('Polyclinique', 'Polyclinic', 'CLINIC'),
  HEALTH_CENTER: facilityKind('Centre de santé', 'Health centre', 'HEALTH_CENTER'),
  MEDICAL_CENTER: facilityKind('Centre médical', 'Medical centre', 'CLINIC'),
  MEDICAL_PRACTICE: facilityKind('Cabinet médical', 'Medical practice', 'CLINIC'),
  DENTAL_PRACTICE: facilityKind('Cabinet dentaire', 'Dental practice', 'CLINIC'),
  MATERNITY: facilityKind('Maternité', 'Maternity', 'CLINIC'),
  SPECIALIZED_CARE_CENTER: facilityKind('Centre de soins spécialisés', 'Specialised care centre', 'CLINIC'),
  OTHER: facilityKind('Autre établissement de santé', 'Other health facility', 'CLINIC'),
} as const;

export type FacilityTypeCode = keyof typeof FacilityType;

const isFacilityType = (code: unknown): code is FacilityTypeCode =>
  typeof code === 'string' && Object.hasOwn(FacilityType, code);

export const facilityTypeCategory = (code: unknown): OrganisationType | null =>
  isFacilityType(code) ? FacilityType[code].category : null;

const shortestFacilityType = 3;

/** Whether the type says what it has to; one that isn't offered needs a few words. */
export const facilityTypeComplete = (code: unknown, other: unknown): boolean =>
  isFacilityType(code) && (code !== 'OTHER' || String(other ?? '').trim().length >= shortestFacilityType);

/** The facility type that an older file named in other words, or null. */
export function normaliseFacilityType(stored: unknown): FacilityTypeCode | null {
  if (stored === 'HOSPITAL') return 'GENERAL_HOSPITAL';
  const unchanged = ['CLINIC', 'POLYCLINIC', 'HEALTH_CENTER', 'MATERNITY', 'MEDICAL_PRACTICE', 'OTHER'];
  return isFacilityType(stored) && unchanged.includes(stored) ? stored : null;
}

export const FacilityOwnership = {
  PUBLIC: 'Public',
  PRIVATE: ['Privé', 'Private'],
  CONFESSIONAL: ['Confessionnel', 'Faith-based'],
  NGO: ['ONG', 'NGO'],
  OTHER: ['Autre', 'Other'],
} as const;

/** What a care facility offers. */
export const FacilityService = {
  EMERGENCY: ['Urgences', 'Emergency'],
  MATERNITY: ['Maternité', 'Maternity'],
  PEDIATRICS: ['Pédiatrie', 'Paediatrics'],
  SURGERY: ['Chirurgie', 'Surgery'],
  IMAGING: ['Imagerie', 'Imaging'],
  LABORATORY: ['Laboratoire', 'Laboratory'],
  INPATIENT: ['Hospitalisation', 'Inpatient'],
  PHARMACY: ['Pharmacie', 'Pharmacy'],
  DENTAL: ['Dentisterie', 'Dental'],
  OPHTHALMOLOGY: ['Ophtalmologie', 'Ophthalmology'],
} as const;

/** What an answer of the backend means by a field that it misses. */
export const dossierFieldLabel = vocabulary({
  facility_type: ["Type d'établissement de santé", 'Type of health facility'],
  facility_type_other: ["Type d'établissement (à préciser)", 'Type of facility (specify)'],
  affiliation: ["Établissement d'appartenance", 'Facility you belong to'],
  education: ['Cursus de formation', 'Education'],
  license_number: ["Numéro d'inscription à l'ordre", 'Professional registration number'],
  date_of_birth: ['Date de naissance', 'Date of birth'],
  manager: ['Gérant', 'Manager'],
  university: ['Université / faculté', 'University / faculty'],
  diploma: ['Diplôme / titre', 'Degree / title'],
  diploma_year: ["Année d'obtention", 'Year obtained'],
  diploma_level: ['Niveau du diplôme', 'Degree level'],
  training_institution: ['Établissement de formation', 'Training institution'],
  employer: ['Employeur / structure', 'Employer / facility'],
  dispatch_phone: ['Téléphone de régulation (dispatch)', 'Dispatch phone'],
  ownership: ['Statut', 'Ownership'],
  authorization_number: ["N° d'autorisation / agrément", 'Authorisation / accreditation no.'],
  authorization_authority: [
    "Autorité émettrice de l'autorisation",
    'Authority that issued the authorisation',
  ],
  manager_name: ['Responsable légal', 'Legal representative'],
  category: ['Catégorie', 'Category'],
  medical_director: ['Directeur médical', 'Medical director'],
  responsible_pharmacist: ['Pharmacien responsable', 'Responsible pharmacist'],
  lab_type: ['Type de laboratoire', 'Laboratory type'],
  responsible_biologist: ['Biologiste / responsable technique', 'Biologist / technical lead'],
  claims_contact: ['Contact prise en charge (téléphone, e-mail)', 'Claims contact (phone, email)'],
}).label;
