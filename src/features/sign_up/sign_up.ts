import { type AccountKind, isOrganisationAccountKind } from '../../core/account/account_kind_rules';
import { AuthRepository } from '../../core/account/auth_repository';
import { SessionNotifier } from '../../core/account/session';
import type { JsonMap } from '../../core/backend/json_map';
import { toAppError } from '../../core/errors/app_error';
import { currentLanguage } from '../../core/text/language';
import { joinNames } from '../../core/text/names';
import { WizardStateStore } from '../application/filing/wizard_state_store';
import { newRegistrationDraft, type RegistrationDraft } from './registration/registration_draft';
import { RegistrationDraftStore } from './registration/registration_draft_store';

/** The address to which a confirmation was sent; null when the account is signed in already. */
export type SentTo = string | null;

type NewAccount = Omit<Parameters<typeof AuthRepository.signUp>[0], 'languageCode'>;

/** An address for which an account was asked without an answer: it may have one by now. */
let unanswered: string | null = null;

async function createAccount(account: NewAccount): Promise<SentTo> {
  const { email } = account;
  try {
    const isSignedIn = await AuthRepository.signUp({ ...account, languageCode: currentLanguage() });
    if (!isSignedIn) return email;
  } catch (failure) {
    const { kind } = toAppError(failure);
    // The mail went out the first time, and the backend doesn't send another one so soon.
    if (kind === 'tooManyAttempts' && unanswered === email) return email;
    if (kind === 'network') unanswered = email;
    throw failure;
  }
  await SessionNotifier.registerSession();
  return null;
}

/** Keeps what the patient told on this phone, then opens her account. */
export async function signUpPatient(draft: RegistrationDraft, password: string): Promise<SentTo> {
  await RegistrationDraftStore.save(draft);
  const { accountKind, email, lastName, middleName, firstName } = draft;
  const fullName = joinNames(lastName, middleName, firstName);
  return createAccount({ accountKind, email, password, fullName, lastName, middleName, firstName });
}

const textOf = (value: unknown): string =>
  value === null || value === undefined ? '' : String(value).trim();
const textIfGiven = (value: unknown): string | undefined =>
  value === null || value === undefined ? undefined : String(value);

/** The same with the application of a professional or an organisation, which is filed after the first sign-in. */
export async function signUpApplicant(form: JsonMap, password: string): Promise<SentTo> {
  await WizardStateStore.save(form);
  const accountKind = textOf(form.kind);
  const account = { accountKind, email: textOf(form.login_email), password };
  if (isOrganisationAccountKind(accountKind)) {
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
): Promise<SentTo> {
  if (await isConfirmed(mistyped, password)) {
    await SessionNotifier.registerSession();
    return null;
  }
  // Somebody else may have signed up in another tab since then.
  if (kind === 'PATIENT') {
    const own = (await RegistrationDraftStore.load(mistyped)) ?? newRegistrationDraft();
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
