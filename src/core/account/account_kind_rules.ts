import { type AccountKind, accountKinds } from '../../../contract/account';
import type { PickLocalized } from '../text/language';

/** The kind that a text names; everybody else signs up as a patient. */
export const toAccountKind = (text: string | null | undefined): AccountKind =>
  accountKinds.find((kind) => kind === text) ?? 'PATIENT';

const descriptions: Record<AccountKind, [french: string, english: string]> = {
  PATIENT: ['Mon dossier, mes médecins, mes rendez-vous', 'My record, my doctors, my appointments'],
  DOCTOR: [
    "Généraliste ou spécialiste, avec numéro d'ordre",
    'General practitioner or specialist, with registration number',
  ],
  NURSE: ['Soins infirmiers, suivi des patients', 'Nursing care, patient follow-up'],
  MIDWIFE: ['Grossesse, accouchement, suivi mère-enfant', 'Pregnancy, childbirth, mother and child care'],
  PARAMEDIC: ['Secouriste ou conducteur ambulancier', 'First responder or ambulance driver'],
  HOSPITAL: [
    'Établissement de soins, ses services et son personnel',
    'Health facility, its departments and staff',
  ],
  PHARMACY: ['Délivrance des ordonnances et médicaments', 'Dispensing prescriptions and medicines'],
  LABORATORY: ['Analyses médicales et résultats', 'Medical tests and results'],
  AMBULANCE: [
    'Entreprise de transport sanitaire et interventions',
    'Medical transport company and emergency response',
  ],
  INSURANCE: ['Couverture santé et remboursements', 'Health coverage and reimbursements'],
};

/** What the account is for, in one line. */
export const accountKindDescription = (pickLocalized: PickLocalized, kind: string): string =>
  pickLocalized(...descriptions[toAccountKind(kind)]);
