import type { OrganisationType } from '../../../../contract/dossier/organisation';
import type { RequiredDocumentKind } from './required_documents';

interface ListedDocument extends RequiredDocumentKind {
  label: readonly [french: string, english: string];
  hasExpiry: boolean;
}

const kind = (code: string, french: string, english: string, hasExpiry = false): ListedDocument => ({
  code,
  label: [french, english],
  hasExpiry,
});

const ofDoctors = [
  kind('DOCTOR_MEDICAL_DIPLOMA', 'Diplôme(s) de médecine', 'Medical degree(s)'),
  kind(
    'DOCTOR_CNOM_REGISTRATION',
    "Preuve d'inscription au Tableau du CNOM (numéro ordinal)",
    'Proof of registration on the CNOM roll (licence number)',
  ),
];
const ofSpecialists = [
  ...ofDoctors,
  kind('DOCTOR_SPECIALIST_TITLE', 'Titre de spécialiste', 'Specialist title'),
];
const ofNursesAndMidwives = [
  kind(
    'REGULATED_DIPLOMA_OR_LICENSE',
    'Diplôme ou licence professionnelle',
    'Professional degree or licence',
  ),
  kind(
    'REGULATED_REGISTRATION_OR_AUTHORIZATION',
    "Preuve d'inscription à l'ordre ou d'autorisation d'exercer",
    'Proof of registration or authorisation to practise',
  ),
];
const ofOtherProfessions = [
  kind(
    'PROFESSIONAL_QUALIFICATION',
    'Justificatif de qualification (secourisme, ambulancier…)',
    'Proof of qualification (first aid, paramedic…)',
  ),
];

/** What a professional has to prove. The specialty is the code of a doctor's main one. */
export function professionalRequiredDocuments(
  profession: string,
  specialty: unknown,
): readonly ListedDocument[] {
  if (profession === 'NURSE' || profession === 'MIDWIFE') return ofNursesAndMidwives;
  if (profession !== 'DOCTOR') return ofOtherProfessions;
  return specialty && specialty !== 'GENERAL_MEDICINE' ? ofSpecialists : ofDoctors;
}

const ofAllOrganisations = [
  kind(
    'ORG_LEGAL_EXISTENCE',
    "Preuve d'existence légale (RCCM, ID Nat., statuts…)",
    'Proof of legal existence (RCCM, ID Nat., by-laws…)',
  ),
  kind(
    'ORG_REPRESENTATIVE_MANDATE',
    'Mandat / pouvoir du gérant ou représentant légal',
    'Mandate of the manager or legal representative',
  ),
  kind('ORG_PHYSICAL_ADDRESS', "Justificatif d'adresse physique", 'Proof of physical address'),
];
const ofCareFacilities = [
  kind(
    'CARE_FACILITY_OPERATING_AUTHORIZATION',
    "Autorisation d'ouverture / de fonctionnement ou agrément",
    'Opening / operating authorisation or accreditation',
    true,
  ),
];
const ofLaboratories = [
  kind(
    'LABORATORY_AUTHORIZATION',
    'Autorisation / agrément du laboratoire',
    'Laboratory authorisation / accreditation',
    true,
  ),
  kind(
    'LAB_RESULT_VALIDATORS',
    'Personnes habilitées à valider les résultats',
    'People authorised to validate results',
  ),
];
const ofInsurers = [
  kind(
    'INSURER_LEGAL_STATUS',
    "Statut légal et autorisation d'exercer (assurance / mutuelle)",
    'Legal status and licence (insurance / mutual)',
    true,
  ),
];

const byType: Record<OrganisationType, ListedDocument[]> = {
  HOSPITAL: ofCareFacilities,
  CLINIC: ofCareFacilities,
  HEALTH_CENTER: ofCareFacilities,
  PHARMACY: [
    kind(
      'PHARMACY_AUTHORIZATION',
      "Autorisation d'exploitation de la pharmacie",
      'Pharmacy operating authorisation',
      true,
    ),
    kind(
      'PHARMACY_RESPONSIBLE_PHARMACIST',
      'Désignation du pharmacien responsable',
      'Appointment of the responsible pharmacist',
    ),
  ],
  LABORATORY: ofLaboratories,
  IMAGING_CENTER: ofLaboratories,
  AMBULANCE_SERVICE: [
    kind(
      'AMBULANCE_OPERATOR_AUTHORIZATION',
      "Autorisation de l'entité exploitante",
      'Operator authorisation',
      true,
    ),
    kind(
      'AMBULANCE_VEHICLES_AND_CREWS',
      'Documents des véhicules et qualifications des équipages',
      'Vehicle documents and crew qualifications',
      true,
    ),
  ],
  INSURANCE: ofInsurers,
  MUTUAL: ofInsurers,
};

/** What an organisation of a type has to prove. */
export const organisationRequiredDocuments = (type: unknown): readonly ListedDocument[] => [
  ...ofAllOrganisations,
  ...(Object.hasOwn(byType, String(type)) ? byType[type as OrganisationType] : []),
];
