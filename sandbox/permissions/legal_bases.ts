import type { LegalBasis, LegalBasisRow } from '../../contract/privacy';

/** On what the uses of a record rest, and which of them a patient can end. */
export const legalBases: Readonly<Record<LegalBasis, LegalBasisRow>> = {
  CONSENT: {
    revocable: true,
    label_fr: 'Votre consentement',
    label_en: 'Your consent',
    explanation_fr: 'Ce que vous avez accepté vous-même.',
    explanation_en: 'What you have agreed to yourself.',
  },
  CARE_RELATIONSHIP: {
    revocable: true,
    label_fr: 'Relation de soins choisie',
    label_en: 'Chosen care relationship',
    explanation_fr: 'Les professionnels à qui vous confiez votre suivi.',
    explanation_en: 'The professionals to whom you entrust your care.',
  },
  MEDICAL_RECORD_KEEPING: {
    revocable: false,
    label_fr: 'Tenue du dossier médical',
    label_en: 'Medical record keeping',
    explanation_fr: 'Un établissement doit conserver la trace des soins qu’il a donnés.',
    explanation_en: 'A facility has to keep a record of the care it has given.',
  },
  VITAL_INTEREST: {
    revocable: false,
    label_fr: 'Urgence vitale',
    label_en: 'Vital interest',
    explanation_fr: 'Les secours voient vos données d’urgence pendant leur intervention.',
    explanation_en: 'Responders see your emergency data while they help you.',
  },
  SECURITY_TRACEABILITY: {
    revocable: false,
    label_fr: 'Sécurité et traçabilité',
    label_en: 'Security and traceability',
    explanation_fr: 'Chaque lecture de votre dossier est enregistrée, pour que vous puissiez la voir.',
    explanation_en: 'Every look at your record is logged, so that you can see it.',
  },
  CONTRACT: {
    revocable: false,
    label_fr: 'Abonnement et paiements',
    label_en: 'Subscription and payments',
    explanation_fr: 'Vos paiements et vos reçus sont conservés comme la loi le demande.',
    explanation_en: 'Your payments and receipts are kept as the law requires.',
  },
};
