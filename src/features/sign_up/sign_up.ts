import type { AccountKind } from '../../../contract/account';
import { hasOrganisationType } from '../../../contract/account';
import { AuthRepository } from '../../core/account/auth_repository';
import { leave } from '../../core/account/session';
import { SessionNotifier } from '../../core/account/session_notifier';
import { forgetSignUpHere, noteSignUpHere } from '../../core/account/signed_up_here';
import type { JsonMap } from '../../core/backend/json_map';
import { readStoredSession } from '../../core/backend/stored_session';
import { AppError, toAppError } from '../../core/errors/app_error';
import { currentLanguage } from '../../core/text/language';
import { joinNames } from '../../core/text/names';
import type { Wording } from '../../core/text/wording';
import { WizardStateStore } from '../dossier/filing/wizard_state_store';
import { RegistrationDraftStore } from './registration/registration_draft';
import { readRegistration } from './registration/registration_questions';

/** A confirmation that is on its way to somebody. */
export interface SentMail {
  address: string;
  /** The address had signed up before, with a password that holds instead of the one just chosen. */
  keepsFirstPassword: boolean;
}

/** Null when the account is signed in already. */
type Opened = Promise<SentMail | null>;

type NewAccount = Omit<Parameters<typeof AuthRepository.signUp>[0], 'languageCode'>;

/** The address for which an account was asked last: it has one by now, unless the network swallowed the question. */
let asked: string | null = null;

const otherKind: Wording = [
  "Un compte d'un autre type a déjà été demandé avec cette adresse e-mail, et un type ne change pas. Mettez une autre adresse.",
  'Another kind of account was already asked for with this email address, and a kind never changes. Enter another address.',
];

/** Whoever chose the wrong kind first would otherwise land in that account again, with answers that don't fit it. */
class OtherKindAsked extends AppError {
  constructor() {
    super('emailAlreadyUsed', null);
  }

  override get sentence(): Wording {
    return otherKind;
  }
}

const isOther = (held: unknown, accountKind: string) => held !== undefined && held !== accountKind;

async function enter(): Opened {
  await SessionNotifier.registerSession();
  return null;
}

/**
 * Opens an account. Whoever asks a second time, because an answer got lost or she went back, gets another mail and no
 * word of it that the account keeps its first password; only trying the new one tells.
 */
async function createAccount(account: NewAccount): Opened {
  const { accountKind, email: address, password } = account;
  let refusal: AppError | null = null;
  try {
    const opened = await AuthRepository.signUp({ ...account, languageCode: currentLanguage() });
    if (opened.isSignedIn) return enter();
    if (isOther(opened.accountKind, accountKind)) throw new OtherKindAsked();
    asked = address;
  } catch (failure) {
    refusal = toAppError(failure);
    if (refusal instanceof OtherKindAsked) throw refusal;
    if (refusal.kind === 'network') asked = address;
    if (refusal.kind !== 'emailAlreadyUsed' && refusal.kind !== 'tooManyAttempts') throw refusal;
  }
  const closed = await AuthRepository.signInWithPassword(address, password).then(() => null, toAppError);
  if (!closed) {
    if (!isOther(readStoredSession()?.user?.user_metadata?.account_kind, accountKind)) return enter();
    leave({}, false);
    throw new OtherKindAsked();
  }
  // The backend doesn't mail again so soon after the first time.
  const isSent = asked === address && refusal?.kind !== 'emailAlreadyUsed';
  if (!isSent && closed.kind !== 'emailNotConfirmed') throw refusal;
  const keepsFirstPassword = closed.kind === 'invalidCredentials';
  // Somebody else may have asked first, and know it: the link must not lead her into an account that he can open.
  if (!keepsFirstPassword) await noteSignUpHere(address).catch(() => {});
  return { address, keepsFirstPassword };
}

/** Keeps what the patient told on this phone, then opens her account. */
export async function signUpPatient(form: JsonMap, password: string): Opened {
  await RegistrationDraftStore.save(form);
  const { email, lastName, middleName, firstName } = readRegistration(form);
  const fullName = joinNames(lastName, middleName, firstName);
  return createAccount({
    accountKind: 'PATIENT',
    email,
    password,
    fullName,
    lastName,
    middleName,
    firstName,
  });
}

const textOf = (value: unknown): string =>
  value === null || value === undefined ? '' : String(value).trim();
const textIfGiven = (value: unknown): string | undefined =>
  value === null || value === undefined ? undefined : String(value);

/** The same with the application of a professional or an organisation, which is filed after the first sign-in. */
export async function signUpApplicant(form: JsonMap, password: string): Opened {
  await WizardStateStore.save(form);
  const accountKind = textOf(form.kind);
  const account = { accountKind, email: textOf(form.login_email), password };
  if (hasOrganisationType(accountKind)) {
    return createAccount({ ...account, fullName: textOf(form.legal_name) });
  }
  return createAccount({
    ...account,
    fullName: joinNames(textOf(form.last_name), textOf(form.middle_name), textOf(form.first_name)),
    lastName: textIfGiven(form.last_name),
    middleName: textIfGiven(form.middle_name),
    firstName: textIfGiven(form.first_name),
  });
}

/**
 * Opens the account anew for somebody who mistyped her address. Whoever gets the mail gets what was filled in as well,
 * so the password has to show that it is still the same person who asks.
 */
export async function correctAddress(
  kind: AccountKind,
  mistyped: string,
  email: string,
  password: string,
): Opened {
  if (await isConfirmed(mistyped, password)) return enter();
  await forgetSignUpHere(mistyped).catch(() => {});
  // Somebody else may have signed up in another tab since then.
  if (kind === 'PATIENT') {
    const own = await RegistrationDraftStore.load(mistyped);
    return signUpPatient({ ...own, email }, password);
  }
  const own = await WizardStateStore.load(mistyped);
  return signUpApplicant({ ...own, kind, login_email: email }, password);
}

/** Signs the person in if her address was the right one after all; fails when it isn't her password. */
async function isConfirmed(email: string, password: string): Promise<boolean> {
  try {
    await AuthRepository.signInWithPassword(email, password);
    return true;
  } catch (failure) {
    if (toAppError(failure).kind === 'emailNotConfirmed') return false;
    throw failure;
  }
}
