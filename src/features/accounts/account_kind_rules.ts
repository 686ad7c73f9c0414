import type { Language } from '../../core/text/language';

/** Who can open an account, in the order in which the kinds are offered. */
export const accountKinds = [
  'PATIENT',
  'DOCTOR',
  'NURSE',
  'MIDWIFE',
  'PARAMEDIC',
  'HOSPITAL',
  'PHARMACY',
  'LABORATORY',
  'AMBULANCE',
  'INSURANCE',
] as const;

export type AccountKind = (typeof accountKinds)[number];

/** The kind that a text names; everybody else signs up as a patient. */
export const toAccountKind = (text: string | null | undefined): AccountKind =>
  accountKinds.find((kind) => kind === text) ?? 'PATIENT';

/** The type under which an organisation of that kind applies. */
export const OrganisationTypeByKind = {
  HOSPITAL: 'HOSPITAL',
  PHARMACY: 'PHARMACY',
  LABORATORY: 'LABORATORY',
  AMBULANCE: 'AMBULANCE_SERVICE',
  INSURANCE: 'INSURANCE',
} as const;

/** Whether an organisation stands behind the account, not a person. */
export const isOrganisationAccountKind = (kind: string): kind is keyof typeof OrganisationTypeByKind =>
  Object.hasOwn(OrganisationTypeByKind, kind);

const descriptions: Record<AccountKind, Record<Language, string>> = {
  PATIENT: {
    fr: 'Mon dossier, mes médecins, mes rendez-vous',
    en: 'My record, my doctors, my appointments',
  },
  DOCTOR: {
    fr: "Généraliste ou spécialiste, avec numéro d'ordre",
    en: 'General practitioner or specialist, with registration number',
  },
  NURSE: {
    fr: 'Soins infirmiers, suivi des patients',
    en: 'Nursing care, patient follow-up',
  },
  MIDWIFE: {
    fr: 'Grossesse, accouchement, suivi mère-enfant',
    en: 'Pregnancy, childbirth, mother and child care',
  },
  PARAMEDIC: {
    fr: 'Secouriste ou conducteur ambulancier',
    en: 'First responder or ambulance driver',
  },
  HOSPITAL: {
    fr: 'Établissement de soins, ses services et son personnel',
    en: 'Health facility, its departments and staff',
  },
  PHARMACY: {
    fr: 'Délivrance des ordonnances et médicaments',
    en: 'Dispensing prescriptions and medicines',
  },
  LABORATORY: {
    fr: 'Analyses médicales et résultats',
    en: 'Medical tests and results',
  },
  AMBULANCE: {
    fr: 'Entreprise de transport sanitaire et interventions',
    en: 'Medical transport company and emergency response',
  },
  INSURANCE: {
    fr: 'Couverture santé et remboursements',
    en: 'Health coverage and reimbursements',
  },
};

/** What the account is for, in one line. */
export const accountKindDescription = (language: Language, kind: string): string =>
  descriptions[toAccountKind(kind)][language];
