import { currentHolders } from '../../../core/account/holders';
import { loadOnboardingState, onboardingStateProvider } from '../../../core/account/onboarding';
import { callAppRpc } from '../../../core/backend/backend';
import { type JsonMap, toJsonMapOrNull } from '../../../core/backend/json_map';
import { signedInEmail, signedInUserId } from '../../../core/backend/stored_session';
import { dayOf } from '../../../core/form/day_answer';
import type { EnteredForm } from '../../../core/form/form_wizard';
import { unfinishedProfile } from '../../../core/form/unfinished_form';
import { deleteForgottenPhotos } from '../../../core/offline/forgotten_photos';
import { withTimeLimit } from '../../../core/platform/time_limit';
import { keepUnsentPhotos, sendUnsentPhotos } from '../../access/identity/unsent_photos';
import { PatientProfileService } from './patient_profile_service';
import { formOf, RegistrationDraftStore } from './registration_draft';
import { readRegistration } from './registration_questions';

const reviewStep = 4;

/** On a slow line the photos go on alone, while the person can look around. */
const longestWaitForPhotos = 15_000;

export async function loadUnfinished(): Promise<EnteredForm | null> {
  const kept = await unfinishedProfile.load(signedInUserId());
  // Earlier versions kept a draft.
  const form = toJsonMapOrNull(kept?.form) ?? formOf(kept?.draft);
  return form && { form, step: Number(kept?.step) };
}

const isProfessional = (): boolean => {
  const account = currentHolders().getQueryData(onboardingStateProvider.queryKey);
  return Boolean(account?.approved && !account.isPatient && !account.isOrganisation);
};

/** What a professional has said of herself when she applied. */
async function loadToldAtWork(): Promise<JsonMap> {
  if (!isProfessional()) return {};
  const { details } = await callAppRpc('my_professional_application');
  return { dateOfBirth: dayOf(details?.date_of_birth) || null, sex: details?.sex ?? null };
}

/** The names of an approved professional, which were compared with her documents; null for everybody else. */
async function loadCheckedNames(): Promise<JsonMap | null> {
  if (!isProfessional()) return null;
  const { lastName, middleName, firstName } = await PatientProfileService.draftFromProfile();
  return lastName && firstName ? { lastName, middleName, firstName } : null;
}

interface StartedForm extends EnteredForm {
  /** What was told at sign-up isn't on this phone. */
  isElsewhere?: boolean;
}

export interface ProfileCompletion extends StartedForm {
  hasCheckedNames: boolean;
}

export async function startProfileCompletion(): Promise<ProfileCompletion> {
  const [entered, names, told] = await Promise.all([
    loadOnboardingDraft(),
    loadCheckedNames().catch(() => null),
    loadToldAtWork().catch(() => ({})),
  ]);
  return { ...entered, form: { ...told, ...entered.form, ...names }, hasCheckedNames: names != null };
}

/** With what the registration goes on: what was typed here last, what was told at sign-up, or what is known. */
async function loadOnboardingDraft(): Promise<StartedForm> {
  const unfinished = await loadUnfinished();
  if (unfinished) return unfinished;
  const form = await RegistrationDraftStore.load(signedInEmail());
  if (form) {
    const entered = { form, step: form.dateOfBirth && form.contactName ? reviewStep : 0 };
    // While it lies there, whoever gets a record in another way is asked what of it belongs into that one.
    await unfinishedProfile.save(signedInUserId(), entered).catch(() => {});
    return entered;
  }
  const known = await PatientProfileService.draftFromProfile().catch(() => ({}));
  return { form: known, step: 0, isElsewhere: true };
}

/**
 * Opens the patient's record and sends the photos. After a failure it can be called again: `isAnotherTry` then
 * finds out whether the record is there already, because only the answer was lost.
 */
export async function completeOnboardingProfile(form: JsonMap, isAnotherTry: boolean): Promise<void> {
  const draft = readRegistration(form);
  // The record matters more than the photos, which can be taken again.
  await keepUnsentPhotos(draft).catch(() => {});
  const isOpened = isAnotherTry && (await loadOnboardingState()).patientId != null;
  if (!isOpened) await PatientProfileService.createPatientProfile(draft);
  await clearRegistrationDraft().catch(() => {});
  await withTimeLimit(sendUnsentPhotos(), longestWaitForPhotos).catch(() => {});
  // All that was read so far is about somebody without a record.
  await currentHolders().invalidateQueries();
}

export async function clearRegistrationDraft(): Promise<void> {
  await unfinishedProfile.clear(signedInUserId());
  await RegistrationDraftStore.clear(signedInEmail());
  await deleteForgottenPhotos();
}
