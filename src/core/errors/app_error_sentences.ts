import type { Wording } from '../text/wording';
import { firstSentences } from './first_words';

/** What each kind of failure says to the user. */
const sentences = {
  ...firstSentences,
  generic: [
    "Cette opération n'a pas pu être effectuée. Veuillez réessayer.",
    'This action could not be completed. Please try again.',
  ],
  sessionExpired: [
    'Votre session a expiré. Veuillez vous reconnecter.',
    'Your session has expired. Please sign in again.',
  ],
  forbidden: [
    "Vous n'avez pas l'autorisation d'effectuer cette action.",
    'You are not allowed to perform this action.',
  ],
  weeklyQuotaExhausted: [
    'Vous avez utilisé vos 3 consultations de la semaine. De nouvelles consultations seront disponibles lundi.',
    'You have used your 3 consultations this week. New consultations will be available on Monday.',
  ],
  privateSubscriptionInactive: [
    "Votre suivi par le médecin privé n'est pas actif. Vérifiez votre abonnement.",
    'Your private doctor follow-up is not active. Please check your subscription.',
  ],
  planNotEligible: [
    'Cet abonnement ne correspond pas à votre compte.',
    'This subscription does not match your account.',
  ],
  paymentInProgress: [
    'Un paiement est déjà en cours pour cet abonnement.',
    'A payment is already in progress for this subscription.',
  ],
  invitationInvalid: [
    "Ce code d'invitation n'est pas valide ou a expiré.",
    'This invitation code is invalid or has expired.',
  ],
  doctorUnavailable: [
    'Ce médecin ne propose pas de suivi privé pour le moment.',
    'This doctor does not offer private follow-up at the moment.',
  ],
  privateDoctorAlreadyEngaged: [
    "Vous avez déjà un médecin privé. Révoquez-le avant d'en choisir un autre.",
    'You already have a private doctor. Revoke them before choosing another one.',
  ],
  reasonRequired: ["Merci d'indiquer un motif.", 'Please provide a reason.'],
  confirmationRequired: ['Merci de confirmer votre choix.', 'Please confirm your choice.'],
  identityVerificationRequired: [
    'Cette fonction sera disponible une fois votre identité vérifiée.',
    'This feature will be available once your identity is verified.',
  ],
  documentExpired: [
    'Cette pièce est expirée. Ajoutez une pièce en cours de validité.',
    'This document has expired. Please add a valid document.',
  ],
  documentFileNotFound: [
    "Le fichier de la pièce n'a pas été reçu. Reprenez la photo et réessayez.",
    'We did not receive the document file. Please retake the photo and try again.',
  ],
  fileGone: [
    "Ce fichier n'existe plus, ou vous ne pouvez plus l'ouvrir.",
    'This file no longer exists, or you can no longer open it.',
  ],
  documentTypeNotAccepted: [
    "Ce type de pièce n'est pas accepté pour le moment.",
    'This type of document is not accepted at the moment.',
  ],
  rdcPassNotAccepted: [
    "RDC-Pass n'est pas une carte nationale d'identité et ne peut pas la remplacer. Ajoutez votre carte nationale d'identité ou une autre pièce officielle.",
    'RDC-Pass is not a national ID card and cannot replace it. Add your national ID card or another official document.',
  ],
  complianceIncomplete: [
    'Des pièces obligatoires manquent ou doivent être renouvelées.',
    'Required documents are missing or need to be renewed.',
  ],
  invalidCredentials: ['Adresse e-mail ou mot de passe incorrect.', 'Incorrect email or password.'],
  slotNotAvailable: [
    "Ce créneau n'est plus disponible. Choisissez-en un autre.",
    'This time slot is no longer available. Please choose another one.',
  ],
  conversationClosed: ['Cette conversation est close.', 'This conversation is closed.'],
  participantNotEligible: [
    'Cette personne ne peut pas être ajoutée : aucune relation de soins ou consentement en cours.',
    'This person cannot be added: no active care relationship or consent.',
  ],
  doseAlreadyRecorded: ['Cette prise est déjà enregistrée.', 'This dose is already recorded.'],
  minorMustBeDeclared: [
    "Moins de 18 ans : un mineur ne peut pas s'inscrire seul. Son parent ou son représentant légal doit le déclarer depuis son propre compte (Profil › Mes enfants).",
    'Under 18: a minor cannot sign up alone. A parent or legal representative must declare them from their own account (Profile › My children).',
  ],
  emailAlreadyUsed: [
    'Un compte existe déjà avec cette adresse e-mail. Connectez-vous, ou utilisez « Mot de passe oublié ».',
    'An account already exists with this email address. Sign in, or use “Forgot password”.',
  ],
  weakPassword: [
    'Ce mot de passe est trop simple. Choisissez-en un plus long, avec des lettres et des chiffres.',
    'This password is too simple. Choose a longer one, with letters and digits.',
  ],
  tooManyAttempts: [
    'Trop de tentatives en peu de temps. Patientez quelques minutes puis réessayez.',
    'Too many attempts in a short time. Wait a few minutes and try again.',
  ],
  emailNotDeliverable: [
    "Nous n'arrivons pas à envoyer l'e-mail de confirmation pour le moment. Réessayez plus tard ou contactez le support Tuvela.",
    'We cannot send the confirmation email right now. Try again later or contact Tuvela support.',
  ],
  invalidEmail: ['Saisissez une adresse e-mail valide.', 'Enter a valid email address.'],
  signupClosed: [
    'Les inscriptions sont momentanément fermées. Réessayez plus tard.',
    'Registration is temporarily closed. Please try again later.',
  ],
  emailNotConfirmed: [
    "Votre adresse e-mail n'est pas encore confirmée. Ouvrez le lien reçu par e-mail, puis connectez-vous.",
    'Your email address is not confirmed yet. Open the link we emailed you, then sign in.',
  ],
  photoUnreadable: [
    "Cette photo n'a pas pu être lue. Choisissez-en une autre, ou prenez une nouvelle photo.",
    'This photo could not be read. Choose another one, or take a new photo.',
  ],
  phoneFull: [
    "Le téléphone n'a plus assez de place. Libérez-en, puis réessayez.",
    'The phone has run out of space. Free some, then try again.',
  ],
  savedWithoutChanges: [
    'Votre premier envoi était arrivé : il est enregistré, mais sans ce que vous avez changé depuis. Relisez ce qui est enregistré.',
    'Your first attempt had arrived: it is saved, but without what you have changed since. Check what was saved.',
  ],
} satisfies Record<string, Wording>;

export type UserErrorKey = keyof typeof sentences;

export const userErrorWording = (kind: UserErrorKey): Wording => sentences[kind];
