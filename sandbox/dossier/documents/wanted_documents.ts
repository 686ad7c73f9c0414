import type { RequiredDocumentRow } from '../../../contract/dossier/documents';
import type { Organisation, Professional } from '../../account/provider_tables';

/** A document that the operator's team wants to see. */
export type WantedDocument = Omit<RequiredDocumentRow, 'status' | 'reason'>;

const wanted = (
  code: string,
  label_fr: string,
  label_en: string,
  more: Partial<WantedDocument> = {},
): WantedDocument => ({ code, label_fr, label_en, authority: null, has_expiry: false, ...more });

const medicalCouncil = { authority: "Conseil national de l'Ordre des médecins (CNOM)" };
const licenceOf = (authority: string | null) => ({ authority, has_expiry: true });
const healthMinistry = 'Ministère de la Santé publique';

const ofDoctors = [
  wanted('DOCTOR_MEDICAL_DIPLOMA', 'Diplôme(s) de médecine', 'Medical degree(s)'),
  wanted(
    'DOCTOR_CNOM_REGISTRATION',
    "Preuve d'inscription au Tableau du CNOM (numéro ordinal)",
    'Proof of registration on the CNOM roll (licence number)',
    medicalCouncil,
  ),
];
const specialistTitle = wanted(
  'DOCTOR_SPECIALIST_TITLE',
  'Titre de spécialiste',
  'Specialist title',
  medicalCouncil,
);
const ofNursesAndMidwives = [
  wanted(
    'REGULATED_DIPLOMA_OR_LICENSE',
    'Diplôme ou licence professionnelle',
    'Professional degree or licence',
  ),
  wanted(
    'REGULATED_REGISTRATION_OR_AUTHORIZATION',
    "Preuve d'inscription à l'ordre ou d'autorisation d'exercer",
    'Proof of registration or authorisation to practise',
  ),
];
const ofOthers = [
  wanted(
    'PROFESSIONAL_QUALIFICATION',
    'Justificatif de qualification (secourisme, ambulancier…)',
    'Proof of qualification (first aid, paramedic…)',
  ),
];

export function documentsOfProfession(professional: Pick<Professional, 'profession' | 'specialtyCode'>) {
  const { profession, specialtyCode } = professional;
  if (profession === 'NURSE' || profession === 'MIDWIFE') return ofNursesAndMidwives;
  if (profession !== 'DOCTOR') return ofOthers;
  return specialtyCode && specialtyCode !== 'GENERAL_MEDICINE' ? [...ofDoctors, specialistTitle] : ofDoctors;
}

const ofEveryOrganisation = [
  wanted(
    'ORG_LEGAL_EXISTENCE',
    "Preuve d'existence légale (RCCM, ID Nat., statuts…)",
    'Proof of legal existence (RCCM, ID Nat., by-laws…)',
  ),
  wanted(
    'ORG_REPRESENTATIVE_MANDATE',
    'Mandat / pouvoir du gérant ou représentant légal',
    'Mandate of the manager or legal representative',
  ),
  wanted('ORG_PHYSICAL_ADDRESS', "Justificatif d'adresse physique", 'Proof of physical address'),
];
const ofCareFacilities = [
  wanted(
    'CARE_FACILITY_OPERATING_AUTHORIZATION',
    "Autorisation d'ouverture / de fonctionnement ou agrément",
    'Opening / operating authorisation or accreditation',
    licenceOf(healthMinistry),
  ),
];
const ofLaboratories = [
  wanted(
    'LABORATORY_AUTHORIZATION',
    'Autorisation / agrément du laboratoire',
    'Laboratory authorisation / accreditation',
    licenceOf(healthMinistry),
  ),
  wanted(
    'LAB_RESULT_VALIDATORS',
    'Personnes habilitées à valider les résultats',
    'People authorised to validate results',
  ),
];
const ofInsurers = [
  wanted(
    'INSURER_LEGAL_STATUS',
    "Statut légal et autorisation d'exercer (assurance / mutuelle)",
    'Legal status and licence (insurance / mutual)',
    licenceOf('Autorité de régulation et de contrôle des assurances (ARCA)'),
  ),
];

const byType: Record<Organisation['type'], WantedDocument[]> = {
  HOSPITAL: ofCareFacilities,
  CLINIC: ofCareFacilities,
  HEALTH_CENTER: ofCareFacilities,
  PHARMACY: [
    wanted(
      'PHARMACY_AUTHORIZATION',
      "Autorisation d'exploitation de la pharmacie",
      'Pharmacy operating authorisation',
      licenceOf('Autorité congolaise de réglementation pharmaceutique (ACOREP)'),
    ),
    wanted(
      'PHARMACY_RESPONSIBLE_PHARMACIST',
      'Désignation du pharmacien responsable',
      'Appointment of the responsible pharmacist',
    ),
  ],
  LABORATORY: ofLaboratories,
  IMAGING_CENTER: ofLaboratories,
  AMBULANCE_SERVICE: [
    wanted(
      'AMBULANCE_OPERATOR_AUTHORIZATION',
      "Autorisation de l'entité exploitante",
      'Operator authorisation',
      licenceOf(healthMinistry),
    ),
    wanted(
      'AMBULANCE_VEHICLES_AND_CREWS',
      'Documents des véhicules et qualifications des équipages',
      'Vehicle documents and crew qualifications',
      licenceOf(null),
    ),
  ],
  INSURANCE: ofInsurers,
  MUTUAL: ofInsurers,
};

export const documentsOfOrganisation = ({ type }: Pick<Organisation, 'type'>): WantedDocument[] => [
  ...ofEveryOrganisation,
  ...byType[type],
];
