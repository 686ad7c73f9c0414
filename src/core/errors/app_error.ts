import type { RefusalCode } from '../../../contract/refusal_code';
import type { Language } from '../text/language';
import { type Wording, wordingIn } from '../text/wording';
import { type UserErrorKey, userErrorWording } from './app_error_sentences';
import { backendIsAway, NewVersionError } from './first_words';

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
    return this.kind === 'network' && isBackendAway(this.cause) ? awaySentence : userErrorWording(this.kind);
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
  typeof failure === 'object' && failure != null ? (failure as Marks) : {};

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
  if (queryMessage != null) {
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
