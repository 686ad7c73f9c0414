import type { RequiredDocumentRow } from './documents';
import type { OrganisationType } from './organisation';

/** A document without which nobody is approved. */
export type RequiredDocumentKind = Omit<RequiredDocumentRow, 'status' | 'reason'>;

const required = (
  code: string,
  label_fr: string,
  label_en: string,
  more: Partial<RequiredDocumentKind> = {},
): RequiredDocumentKind => ({ code, label_fr, label_en, authority: null, has_expiry: false, ...more });

const medicalCouncil = { authority: "Conseil national de l'Ordre des médecins (CNOM)" };
const licenceOf = (authority: string | null) => ({ authority, has_expiry: true });
const healthMinistry = 'Ministère de la Santé publique';

const ofDoctors = [
  required('DOCTOR_MEDICAL_DIPLOMA', 'Diplôme(s) de médecine', 'Medical degree(s)'),
  required(
    'DOCTOR_CNOM_REGISTRATION',
    "Preuve d'inscription au Tableau du CNOM (numéro ordinal)",
    'Proof of registration on the CNOM roll (licence number)',
    medicalCouncil,
  ),
];
const specialistTitle = required(
  'DOCTOR_SPECIALIST_TITLE',
  'Titre de spécialiste',
  'Specialist title',
  medicalCouncil,
);
const ofNursesAndMidwives = [
  required(
    'REGULATED_DIPLOMA_OR_LICENSE',
    'Diplôme ou licence professionnelle',
    'Professional degree or licence',
  ),
  required(
    'REGULATED_REGISTRATION_OR_AUTHORIZATION',
    "Preuve d'inscription à l'ordre ou d'autorisation d'exercer",
    'Proof of registration or authorisation to practise',
  ),
];
const ofOthers = [
  required(
    'PROFESSIONAL_QUALIFICATION',
    'Justificatif de qualification (secourisme, ambulancier…)',
    'Proof of qualification (first aid, paramedic…)',
  ),
];

/** What a professional has to prove. The specialty is the code of a doctor's main one. */
export function professionalRequiredDocuments(
  profession: string,
  specialty: unknown,
): readonly RequiredDocumentKind[] {
  if (profession === 'NURSE' || profession === 'MIDWIFE') return ofNursesAndMidwives;
  if (profession !== 'DOCTOR') return ofOthers;
  return specialty && specialty !== 'GENERAL_MEDICINE' ? [...ofDoctors, specialistTitle] : ofDoctors;
}

const ofEveryOrganisation = [
  required(
    'ORG_LEGAL_EXISTENCE',
    "Preuve d'existence légale (RCCM, ID Nat., statuts…)",
    'Proof of legal existence (RCCM, ID Nat., by-laws…)',
  ),
  required(
    'ORG_REPRESENTATIVE_MANDATE',
    'Mandat / pouvoir du gérant ou représentant légal',
    'Mandate of the manager or legal representative',
  ),
  required('ORG_PHYSICAL_ADDRESS', "Justificatif d'adresse physique", 'Proof of physical address'),
];
const ofCareFacilities = [
  required(
    'CARE_FACILITY_OPERATING_AUTHORIZATION',
    "Autorisation d'ouverture / de fonctionnement ou agrément",
    'Opening / operating authorisation or accreditation',
    licenceOf(healthMinistry),
  ),
];
const ofLaboratories = [
  required(
    'LABORATORY_AUTHORIZATION',
    'Autorisation / agrément du laboratoire',
    'Laboratory authorisation / accreditation',
    licenceOf(healthMinistry),
  ),
  required(
    'LAB_RESULT_VALIDATORS',
    'Personnes habilitées à valider les résultats',
    'People authorised to validate results',
  ),
];
const ofInsurers = [
  required(
    'INSURER_LEGAL_STATUS',
    "Statut légal et autorisation d'exercer (assurance / mutuelle)",
    'Legal status and licence (insurance / mutual)',
    licenceOf('Autorité de régulation et de contrôle des assurances (ARCA)'),
  ),
];

const byType: Record<OrganisationType, RequiredDocumentKind[]> = {
  HOSPITAL: ofCareFacilities,
  CLINIC: ofCareFacilities,
  HEALTH_CENTER: ofCareFacilities,
  PHARMACY: [
    required(
      'PHARMACY_AUTHORIZATION',
      "Autorisation d'exploitation de la pharmacie",
      'Pharmacy operating authorisation',
      licenceOf('Autorité congolaise de réglementation pharmaceutique (ACOREP)'),
    ),
    required(
      'PHARMACY_RESPONSIBLE_PHARMACIST',
      'Désignation du pharmacien responsable',
      'Appointment of the responsible pharmacist',
    ),
  ],
  LABORATORY: ofLaboratories,
  IMAGING_CENTER: ofLaboratories,
  AMBULANCE_SERVICE: [
    required(
      'AMBULANCE_OPERATOR_AUTHORIZATION',
      "Autorisation de l'entité exploitante",
      'Operator authorisation',
      licenceOf(healthMinistry),
    ),
    required(
      'AMBULANCE_VEHICLES_AND_CREWS',
      'Documents des véhicules et qualifications des équipages',
      'Vehicle documents and crew qualifications',
      licenceOf(null),
    ),
  ],
  INSURANCE: ofInsurers,
  MUTUAL: ofInsurers,
};

/** What an organisation of a type has to prove. */
export const organisationRequiredDocuments = (type: unknown): readonly RequiredDocumentKind[] => [
  ...ofEveryOrganisation,
  ...(Object.hasOwn(byType, String(type)) ? byType[type as OrganisationType] : []),
];
