import type { RefusalCode } from '../../../contract/refusal_code';
import type { Language } from '../text/language';
import { type Wording, wordingIn } from '../text/wording';
import { backendIsAway, firstSentences, NewVersionError } from './first_words';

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

/** No better network helps against that. */
const awaySentence: Wording = [
  'Connexion impossible : Tuvela ne répond pas pour le moment. Réessayez dans quelques minutes.',
  'Unable to connect: Tuvela is not responding right now. Try again in a few minutes.',
];

/** A failure as the user is told about it; `toAppError` makes it. */
export class AppError extends Error {
  override readonly name = 'AppError';
  readonly kind: UserErrorKey;

  constructor(kind: UserErrorKey, cause: unknown) {
    super(kind, { cause });
    this.kind = kind;
  }

  get sentence(): Wording {
    return this.kind === 'network' && isBackendAway(this.cause) ? awaySentence : sentences[this.kind];
  }

  messageIn(language: Language): string {
    return wordingIn(language, this.sentence);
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
  // A damaged address names nobody, like one that leads to a thing that isn't there.
  if (message.includes('syntax for type uuid')) return 'forbidden';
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
  ['emailNotDeliverable', ['email_address_not_authorized'], ['not authorized', 'error sending']],
  ['accountNotActive', ['user_banned'], []],
  [
    'tooManyAttempts',
    ['over_email_send_rate_limit', 'over_request_rate_limit', 'over_sms_send_rate_limit'],
    ['rate limit'],
    '429',
  ],
  ['invalidEmail', ['email_address_invalid', 'validation_failed'], ['invalid format', 'is invalid']],
  ['signupClosed', ['signup_disabled', 'email_provider_disabled'], ['signups not allowed']],
  ['emailNotConfirmed', ['email_not_confirmed'], ['email not confirmed']],
  ['sessionExpired', ['session_not_found', 'session_expired', 'refresh_token', 'bad_jwt'], []],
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

/** The backend, or a part of it, has said itself that it can't answer. */
function isBackendAway(cause: unknown): boolean {
  const { message, originalError, status, statusCode } = marksOf(cause);
  const said = [cause, message, originalError].map(textOfFailure);
  return said.some((text) => text.includes(backendIsAway)) || Number(statusCode ?? status) >= 500;
}

const refusals: readonly unknown[] = ['PostgrestError', 'Refusal'];

/** The message of a refused remote procedure or table read, which the client hands out as a plain object. */
export function queryFailureMessage(failure: unknown): string | null {
  const { name, message } = marksOf(failure);
  const isQueryFailure = refusals.includes(name) || !(failure instanceof Error);
  return isQueryFailure && typeof message === 'string' ? message : null;
}

/** What the storage means stands in the body of its answer, whatever the status of that. */
function storageErrorKey({ statusCode, isReading }: Marks): UserErrorKey {
  if (Number(statusCode) >= 500) return 'network';
  if (!isReading) return 'documentFileNotFound';
  return statusCode === '404' ? 'fileGone' : 'generic';
}

function kindOf(failure: unknown): UserErrorKey {
  if (failure instanceof NewVersionError) return 'newVersion';
  const marks = marksOf(failure);
  const queryMessage = queryFailureMessage(failure);
  if (queryMessage !== null) {
    // Only the client itself leaves the code empty: there was no answer that could have carried one.
    return marks.code === '' && noAnswer.test(queryMessage) ? 'network' : serverCodeErrorKey(queryMessage);
  }
  const wrapped = textOfFailure(marks.originalError);
  if ('__isAuthError' in marks) {
    // So the client calls what it got from something on the way, and from a service that is out of reach.
    if (['AuthRetryableFetchError', 'AuthUnknownError'].includes(String(marks.name))) return 'network';
    // The client drops the code when the server no longer knows the session.
    const code = marks.name === 'AuthSessionMissingError' ? 'session_not_found' : marks.code;
    const kind = authErrorKey(
      textOfFailure(code ?? ''),
      textOfFailure(marks.message),
      textOfFailure(marks.status),
    );
    return kind === 'generic' && Number(marks.status) >= 500 ? 'network' : kind;
  }
  if ('__isStorageError' in marks) return noAnswer.test(wrapped) ? 'network' : storageErrorKey(marks);
  return noAnswer.test(textOfFailure(failure)) ? 'network' : 'generic';
}

export const toAppError = (failure: unknown): AppError =>
  failure instanceof AppError ? failure : new AppError(kindOf(failure), failure);
