import type { RefusalCode } from '../../../contract/refusal_code';
import type { Language } from '../text/language';
import type { Wording } from '../text/wording';

/** What each kind of failure says to the user. */
const sentences = {
  generic: {
    fr: "Cette opération n'a pas pu être effectuée. Veuillez réessayer.",
    en: 'This action could not be completed. Please try again.',
  },
  network: {
    fr: 'Connexion impossible. Vérifiez votre réseau puis réessayez.',
    en: 'Unable to connect. Check your network and try again.',
  },
  sessionExpired: {
    fr: 'Votre session a expiré. Veuillez vous reconnecter.',
    en: 'Your session has expired. Please sign in again.',
  },
  forbidden: {
    fr: "Vous n'avez pas l'autorisation d'effectuer cette action.",
    en: 'You are not allowed to perform this action.',
  },
  weeklyQuotaExhausted: {
    fr: 'Vous avez utilisé vos 3 consultations de la semaine. De nouvelles consultations seront disponibles lundi.',
    en: 'You have used your 3 consultations this week. New consultations will be available on Monday.',
  },
  privateSubscriptionInactive: {
    fr: "Votre suivi par le médecin privé n'est pas actif. Vérifiez votre abonnement.",
    en: 'Your private doctor follow-up is not active. Please check your subscription.',
  },
  planNotEligible: {
    fr: 'Cet abonnement ne correspond pas à votre compte.',
    en: 'This subscription does not match your account.',
  },
  paymentInProgress: {
    fr: 'Un paiement est déjà en cours pour cet abonnement.',
    en: 'A payment is already in progress for this subscription.',
  },
  invitationInvalid: {
    fr: "Ce code d'invitation n'est pas valide ou a expiré.",
    en: 'This invitation code is invalid or has expired.',
  },
  doctorUnavailable: {
    fr: 'Ce médecin ne propose pas de suivi privé pour le moment.',
    en: 'This doctor does not offer private follow-up at the moment.',
  },
  privateDoctorAlreadyEngaged: {
    fr: "Vous avez déjà un médecin privé. Révoquez-le avant d'en choisir un autre.",
    en: 'You already have a private doctor. Revoke them before choosing another one.',
  },
  reasonRequired: { fr: "Merci d'indiquer un motif.", en: 'Please provide a reason.' },
  confirmationRequired: { fr: 'Merci de confirmer votre choix.', en: 'Please confirm your choice.' },
  identityVerificationRequired: {
    fr: 'Cette fonction sera disponible une fois votre identité vérifiée.',
    en: 'This feature will be available once your identity is verified.',
  },
  documentExpired: {
    fr: 'Cette pièce est expirée. Ajoutez une pièce en cours de validité.',
    en: 'This document has expired. Please add a valid document.',
  },
  documentFileNotFound: {
    fr: "Le fichier de la pièce n'a pas été reçu. Reprenez la photo et réessayez.",
    en: 'We did not receive the document file. Please retake the photo and try again.',
  },
  documentTypeNotAccepted: {
    fr: "Ce type de pièce n'est pas accepté pour le moment.",
    en: 'This type of document is not accepted at the moment.',
  },
  rdcPassNotAccepted: {
    fr: "RDC-Pass n'est pas une carte nationale d'identité et ne peut pas la remplacer. Ajoutez votre carte nationale d'identité ou une autre pièce officielle.",
    en: 'RDC-Pass is not a national ID card and cannot replace it. Add your national ID card or another official document.',
  },
  complianceIncomplete: {
    fr: 'Des pièces obligatoires manquent ou doivent être renouvelées.',
    en: 'Required documents are missing or need to be renewed.',
  },
  invalidCredentials: { fr: 'Adresse e-mail ou mot de passe incorrect.', en: 'Incorrect email or password.' },
  slotNotAvailable: {
    fr: "Ce créneau n'est plus disponible. Choisissez-en un autre.",
    en: 'This time slot is no longer available. Please choose another one.',
  },
  conversationClosed: { fr: 'Cette conversation est close.', en: 'This conversation is closed.' },
  participantNotEligible: {
    fr: 'Cette personne ne peut pas être ajoutée : aucune relation de soins ou consentement en cours.',
    en: 'This person cannot be added: no active care relationship or consent.',
  },
  doseAlreadyRecorded: { fr: 'Cette prise est déjà enregistrée.', en: 'This dose is already recorded.' },
  minorMustBeDeclared: {
    fr: "Moins de 18 ans : un mineur ne peut pas s'inscrire seul. Son parent ou son représentant légal doit le déclarer depuis son propre compte (Profil › Mes enfants).",
    en: 'Under 18: a minor cannot sign up alone. A parent or legal representative must declare them from their own account (Profile › My children).',
  },
  emailAlreadyUsed: {
    fr: 'Un compte existe déjà avec cette adresse e-mail. Connectez-vous, ou utilisez « Mot de passe oublié ».',
    en: 'An account already exists with this email address. Sign in, or use “Forgot password”.',
  },
  weakPassword: {
    fr: 'Ce mot de passe est trop simple. Choisissez-en un plus long, avec des lettres et des chiffres.',
    en: 'This password is too simple. Choose a longer one, with letters and digits.',
  },
  tooManyAttempts: {
    fr: 'Trop de tentatives en peu de temps. Patientez quelques minutes puis réessayez.',
    en: 'Too many attempts in a short time. Wait a few minutes and try again.',
  },
  emailNotDeliverable: {
    fr: "Nous n'arrivons pas à envoyer l'e-mail de confirmation pour le moment. Réessayez plus tard ou contactez le support Tuvela.",
    en: 'We cannot send the confirmation email right now. Try again later or contact Tuvela support.',
  },
  invalidEmail: { fr: 'Saisissez une adresse e-mail valide.', en: 'Enter a valid email address.' },
  signupClosed: {
    fr: 'Les inscriptions sont momentanément fermées. Réessayez plus tard.',
    en: 'Registration is temporarily closed. Please try again later.',
  },
  emailNotConfirmed: {
    fr: "Votre adresse e-mail n'est pas encore confirmée. Ouvrez le lien reçu par e-mail, puis connectez-vous.",
    en: 'Your email address is not confirmed yet. Open the link we emailed you, then sign in.',
  },
  photoUnreadable: {
    fr: "Cette photo n'a pas pu être lue. Choisissez-en une autre, ou prenez une nouvelle photo.",
    en: 'This photo could not be read. Choose another one, or take a new photo.',
  },
  phoneFull: {
    fr: "Le téléphone n'a plus assez de place. Libérez-en, puis réessayez.",
    en: 'The phone has run out of space. Free some, then try again.',
  },
  newVersion: {
    fr: "Tuvela a été mis à jour et doit redémarrer pour ouvrir cette page. Ce que vous avez commencé à remplir serait perdu : revenez d'abord en arrière pour le terminer.",
    en: 'Tuvela has been updated and must restart to open this page. What you have begun to fill in would be lost: go back and finish it first.',
  },
} satisfies Record<string, Record<Language, string>>;

export type UserErrorKey = keyof typeof sentences;

export const userErrorMessage = (language: Language, kind: UserErrorKey): string => sentences[kind][language];

/** The same for a table of texts. */
export const userErrorWording = (kind: UserErrorKey): Wording => [sentences[kind].fr, sentences[kind].en];

/** A failure as the user is told about it; `toAppError` makes it. */
export class AppError extends Error {
  override readonly name = 'AppError';
  readonly kind: UserErrorKey;

  constructor(kind: UserErrorKey, cause: unknown) {
    super(kind, { cause });
    this.kind = kind;
  }

  messageIn(language: Language): string {
    return userErrorMessage(language, this.kind);
  }
}

/** The codes that the backend puts into its messages; the first one found decides. */
const serverCodes: readonly (readonly [code: RefusalCode, kind: UserErrorKey])[] = [
  ['AUTH_REQUIRED', 'sessionExpired'],
  ['FORBIDDEN', 'forbidden'],
  ['MINOR_MUST_BE_DECLARED', 'minorMustBeDeclared'],
  ['WEEKLY_QUOTA_EXHAUSTED', 'weeklyQuotaExhausted'],
  ['PRIVATE_SUBSCRIPTION_NOT_ACTIVE', 'privateSubscriptionInactive'],
  ['PLAN_NOT_ELIGIBLE', 'planNotEligible'],
  ['PLAN_NOT_AVAILABLE', 'planNotEligible'],
  ['PAYMENT_ALREADY_IN_PROGRESS', 'paymentInProgress'],
  ['INVITATION_INVALID_OR_EXPIRED', 'invitationInvalid'],
  ['DOCTOR_NOT_AVAILABLE_FOR_PRIVATE_FOLLOW_UP', 'doctorUnavailable'],
  ['PRIVATE_DOCTOR_ALREADY_ENGAGED', 'privateDoctorAlreadyEngaged'],
  ['REASON_REQUIRED', 'reasonRequired'],
  ['CONFIRMATION_REQUIRED', 'confirmationRequired'],
  ['IDENTITY_VERIFICATION_REQUIRED', 'identityVerificationRequired'],
  ['DOCUMENT_EXPIRED', 'documentExpired'],
  ['DOCUMENT_FILE_NOT_FOUND', 'documentFileNotFound'],
  ['DOCUMENT_TYPE_NOT_ACCEPTED', 'documentTypeNotAccepted'],
  ['RDC_PASS_IS_NOT_A_NATIONAL_ID_CARD', 'rdcPassNotAccepted'],
  ['COMPLIANCE_INCOMPLETE', 'complianceIncomplete'],
  ['SLOT_NOT_AVAILABLE', 'slotNotAvailable'],
  ['SLOT_ALREADY_TAKEN', 'slotNotAvailable'],
  ['CONVERSATION_CLOSED', 'conversationClosed'],
  ['PARTICIPANT_NOT_ELIGIBLE', 'participantNotEligible'],
  ['DOSE_ALREADY_RECORDED', 'doseAlreadyRecorded'],
];

export function serverCodeErrorKey(message: string): UserErrorKey {
  return serverCodes.find(([code]) => message.includes(code))?.[1] ?? 'generic';
}

type AuthRule = readonly [
  kind: UserErrorKey,
  codes: readonly string[],
  phrases: readonly string[],
  status?: string,
];

/** By what an authentication failure is known; the first rule that holds decides. */
const authRules: readonly AuthRule[] = [
  ['invalidCredentials', ['invalid_credentials'], []],
  [
    'emailAlreadyUsed',
    ['user_already_exists', 'email_exists', 'phone_exists', 'identity_already_exists'],
    ['already registered', 'already exists'],
  ],
  ['weakPassword', ['weak_password'], ['password should']],
  ['emailNotDeliverable', ['email_address_not_authorized'], ['not authorized']],
  [
    'tooManyAttempts',
    ['over_email_send_rate_limit', 'over_request_rate_limit', 'over_sms_send_rate_limit'],
    ['rate limit'],
    '429',
  ],
  ['invalidEmail', ['email_address_invalid', 'validation_failed'], ['invalid format', 'is invalid']],
  ['signupClosed', ['signup_disabled', 'email_provider_disabled'], ['signups not allowed']],
  ['emailNotConfirmed', ['email_not_confirmed'], ['email not confirmed']],
  ['sessionExpired', ['session_not_found', 'refresh_token_not_found', 'bad_jwt'], []],
];

export function authErrorKey(
  code: string | null | undefined,
  message: string,
  status?: string | null,
): UserErrorKey {
  const lowerCode = (code ?? '').toLowerCase();
  const lowerMessage = message.toLowerCase();
  const rule = authRules.find(
    ([, codes, phrases, ruleStatus]) =>
      codes.some((known) => lowerCode.includes(known)) ||
      phrases.some((phrase) => lowerMessage.includes(phrase)) ||
      (ruleStatus !== undefined && ruleStatus === status),
  );
  return rule?.[0] ?? 'generic';
}

/**
 * How browsers word a request that got no answer, or a page that could not be loaded. Their names alone
 * don't tell: a Bluetooth device out of reach is a "NetworkError" and a full local store an "AbortError" too.
 */
const noAnswer = new RegExp(
  [
    'SocketException|ClientException|TimeoutException|TimeoutError',
    'Failed to fetch|fetch failed|Load failed|NetworkError when|[Nn]etwork error|connection was lost',
    'AbortError: (?!.*[Tt]ransaction).*aborted',
    'dynamically imported module|Importing a module script|Unable to preload',
  ].join('|'),
);

/** What a thrown value says of itself; it never fails. */
export function textOfFailure(failure: unknown): string {
  try {
    return String(failure);
  } catch {
    return '';
  }
}

type Marks = Readonly<Record<string, unknown>>;

const marksOf = (failure: unknown): Marks =>
  typeof failure === 'object' && failure !== null ? (failure as Marks) : {};

/** The message of a refused remote procedure or table read, which the client hands out as a plain object. */
export function queryFailureMessage(failure: unknown): string | null {
  const { name, message } = marksOf(failure);
  const isQueryFailure = name === 'PostgrestError' || !(failure instanceof Error);
  return isQueryFailure && typeof message === 'string' ? message : null;
}

function kindOf(failure: unknown): UserErrorKey {
  const marks = marksOf(failure);
  const queryMessage = queryFailureMessage(failure);
  if (queryMessage !== null) {
    // Only the client itself leaves the code empty: there was no answer that could have carried one.
    return marks.code === '' && noAnswer.test(queryMessage) ? 'network' : serverCodeErrorKey(queryMessage);
  }
  const wrapped = textOfFailure(marks.originalError);
  if ('__isAuthError' in marks) {
    if (marks.status === 0 || noAnswer.test(wrapped)) return 'network';
    // The client drops the code when the server no longer knows the session.
    const code = marks.name === 'AuthSessionMissingError' ? 'session_not_found' : marks.code;
    return authErrorKey(textOfFailure(code ?? ''), textOfFailure(marks.message), textOfFailure(marks.status));
  }
  if ('__isStorageError' in marks) return noAnswer.test(wrapped) ? 'network' : 'documentFileNotFound';
  return noAnswer.test(textOfFailure(failure)) ? 'network' : 'generic';
}

export const toAppError = (failure: unknown): AppError =>
  failure instanceof AppError ? failure : new AppError(kindOf(failure), failure);
