import type { DocumentParams, RequiredDocumentRow } from '../../contract/applications';
import { Refusal } from '../refusal';
import type { Organisation, Professional } from '../tables/providers';
import type { World } from '../world';

interface Requirement {
  code: string;
  fr: string;
  en: string;
  authority: string | null;
  hasExpiry: boolean;
}

const requirement = (
  code: string,
  fr: string,
  en: string,
  authority: string | null = null,
  hasExpiry = false,
): Requirement => ({ code, fr, en, authority, hasExpiry });

const cnom = "Conseil national de l'Ordre des médecins (CNOM)";
const ministry = 'Ministère de la Santé publique';

const ofDoctors = [
  requirement('DOCTOR_MEDICAL_DIPLOMA', 'Diplôme(s) de médecine', 'Medical degree(s)'),
  requirement(
    'DOCTOR_CNOM_REGISTRATION',
    "Preuve d'inscription au Tableau du CNOM (numéro ordinal)",
    'Proof of registration on the CNOM roll (licence number)',
    cnom,
  ),
];
const ofSpecialists = [
  ...ofDoctors,
  requirement('DOCTOR_SPECIALIST_TITLE', 'Titre de spécialiste', 'Specialist title', cnom),
];
const ofNursesAndMidwives = [
  requirement(
    'REGULATED_DIPLOMA_OR_LICENSE',
    'Diplôme ou licence professionnelle',
    'Professional degree or licence',
  ),
  requirement(
    'REGULATED_REGISTRATION_OR_AUTHORIZATION',
    "Preuve d'inscription à l'ordre ou d'autorisation d'exercer",
    'Proof of registration or authorisation to practise',
  ),
];
const ofOthers = [
  requirement(
    'PROFESSIONAL_QUALIFICATION',
    'Justificatif de qualification (secourisme, ambulancier…)',
    'Proof of qualification (first aid, paramedic…)',
  ),
];

export function documentsOfProfession({ profession, specialtyCode }: Readonly<Professional>): Requirement[] {
  if (profession === 'NURSE' || profession === 'MIDWIFE') return ofNursesAndMidwives;
  if (profession !== 'DOCTOR') return ofOthers;
  return specialtyCode && specialtyCode !== 'GENERAL_MEDICINE' ? ofSpecialists : ofDoctors;
}

const ofOrganisations = [
  requirement(
    'ORG_LEGAL_EXISTENCE',
    "Preuve d'existence légale (RCCM, ID Nat., statuts…)",
    'Proof of legal existence (RCCM, ID Nat., by-laws…)',
  ),
  requirement(
    'ORG_REPRESENTATIVE_MANDATE',
    'Mandat / pouvoir du gérant ou représentant légal',
    'Mandate of the manager or legal representative',
  ),
  requirement('ORG_PHYSICAL_ADDRESS', "Justificatif d'adresse physique", 'Proof of physical address'),
];
const ofCareFacilities = [
  requirement(
    'CARE_FACILITY_OPERATING_AUTHORIZATION',
    "Autorisation d'ouverture / de fonctionnement ou agrément",
    'Opening / operating authorisation or accreditation',
    ministry,
    true,
  ),
];
const ofLaboratories = [
  requirement(
    'LABORATORY_AUTHORIZATION',
    'Autorisation / agrément du laboratoire',
    'Laboratory authorisation / accreditation',
    ministry,
    true,
  ),
  requirement(
    'LAB_RESULT_VALIDATORS',
    'Personnes habilitées à valider les résultats',
    'People authorised to validate results',
  ),
];
const ofInsurers = [
  requirement(
    'INSURER_LEGAL_STATUS',
    "Statut légal et autorisation d'exercer (assurance / mutuelle)",
    'Legal status and licence (insurance / mutual)',
    'Autorité de régulation et de contrôle des assurances (ARCA)',
    true,
  ),
];
const byType: Record<Organisation['type'], Requirement[]> = {
  HOSPITAL: ofCareFacilities,
  CLINIC: ofCareFacilities,
  HEALTH_CENTER: ofCareFacilities,
  PHARMACY: [
    requirement(
      'PHARMACY_AUTHORIZATION',
      "Autorisation d'exploitation de la pharmacie",
      'Pharmacy operating authorisation',
      'Autorité congolaise de réglementation pharmaceutique (ACOREP)',
      true,
    ),
    requirement(
      'PHARMACY_RESPONSIBLE_PHARMACIST',
      'Désignation du pharmacien responsable',
      'Appointment of the responsible pharmacist',
    ),
  ],
  LABORATORY: ofLaboratories,
  IMAGING_CENTER: ofLaboratories,
  AMBULANCE_SERVICE: [
    requirement(
      'AMBULANCE_OPERATOR_AUTHORIZATION',
      "Autorisation de l'entité exploitante",
      'Operator authorisation',
      ministry,
      true,
    ),
    requirement(
      'AMBULANCE_VEHICLES_AND_CREWS',
      'Documents des véhicules et qualifications des équipages',
      'Vehicle documents and crew qualifications',
      null,
      true,
    ),
  ],
  INSURANCE: ofInsurers,
  MUTUAL: ofInsurers,
};

export const isOrganisationType = (code: string): code is Organisation['type'] => Object.hasOwn(byType, code);

export const documentsOfOrganisation = ({ type }: Readonly<Organisation>): Requirement[] => [
  ...ofOrganisations,
  ...byType[type],
];

function stateOf({ tables, clock }: World, holderId: string, code: string) {
  const document = tables.complianceDocuments
    .where((each) => each.holderId === holderId && each.code === code)
    .at(-1);
  if (document?.expiresOn && document.expiresOn < clock.today()) {
    return { status: 'CORRECTIONS_REQUIRED', reason: `Pièce expirée le ${document.expiresOn}` } as const;
  }
  return { status: document?.status ?? null, reason: document?.reason ?? null };
}

/** What an application needs, with how far each document has got. */
export const documentRows = (
  world: World,
  holderId: string,
  requirements: Requirement[],
): RequiredDocumentRow[] =>
  requirements.map(({ code, fr, en, authority, hasExpiry }) => ({
    code,
    label_fr: fr,
    label_en: en,
    ...stateOf(world, holderId, code),
    authority,
    has_expiry: hasExpiry,
  }));

export const areDocumentsComplete = (world: World, holderId: string, requirements: Requirement[]): boolean =>
  documentRows(world, holderId, requirements).every(
    ({ status }) => status === 'SUBMITTED' || status === 'ACCEPTED',
  );

/** Takes in a document of an application, once its photo has been stored below the holder's id. */
export function receiveDocument(
  { tables, clock, files }: World,
  holderId: string,
  requirements: Requirement[],
  params: DocumentParams,
): void {
  const { p_requirement_code: code, p_document_path: path, p_expires_on: expiresOn } = params;
  if (!requirements.some((each) => each.code === code)) throw new Refusal('DOCUMENT_TYPE_NOT_ACCEPTED');
  if (expiresOn && expiresOn < clock.today()) throw new Refusal('DOCUMENT_EXPIRED');
  if (!path.startsWith(`${holderId}/`) || !files.find('compliance-documents', path)) {
    throw new Refusal('DOCUMENT_FILE_NOT_FOUND');
  }
  // Asked again by somebody whom the first answer didn't reach.
  if (tables.complianceDocuments.find((document) => document.path === path)) return;
  tables.complianceDocuments.insert({
    holderId,
    code,
    path,
    number: params.p_number,
    issuingAuthority: params.p_issuing_authority ?? null,
    expiresOn,
    status: 'SUBMITTED',
    reason: null,
    createdAt: clock.now(),
  });
}
