import { currentHolders } from '../../../core/account/holders';
import { loadOnboardingState } from '../../../core/account/onboarding';
import { signedInEmail, signedInUserId } from '../../../core/backend/stored_session';
import { unfinishedProfile } from '../../../core/form/unfinished_form';
import { deleteForgottenPhotos } from '../../../core/offline/forgotten_photos';
import { withTimeLimit } from '../../../core/platform/time_limit';
import { keepUnsentPhotos, sendUnsentPhotos } from '../../access/identity/unsent_photos';
import { PatientProfileService } from './patient_profile_service';
import { lastStep } from './registration_checks';
import { draftFromJson, newRegistrationDraft, type RegistrationDraft } from './registration_draft';
import { RegistrationDraftStore } from './registration_draft_store';

/** On a slow line the photos go on alone, while the person can look around. */
const longestWaitForPhotos = 15_000;

export interface StartedRegistration {
  draft: RegistrationDraft;
  step: number;
}

async function loadUnfinished(): Promise<StartedRegistration | null> {
  const form = await unfinishedProfile.load(signedInUserId());
  const draft = draftFromJson(form?.draft);
  return draft && { draft, step: Number(form?.step) };
}

/** With what the registration goes on: what was typed here last, what was told at sign-up, or what is known. */
export async function startProfileCompletion(): Promise<StartedRegistration> {
  const unfinished = await loadUnfinished();
  if (unfinished) return unfinished;
  const draft = await RegistrationDraftStore.load(signedInEmail());
  if (draft) return { draft, step: draft.dateOfBirth && draft.contactName ? lastStep : 0 };
  return {
    draft: await PatientProfileService.draftFromProfile().catch(() => newRegistrationDraft()),
    step: 0,
  };
}

/**
 * Opens the patient's record and sends the photos. After a failure it can be called again: `isAnotherTry` then
 * finds out whether the record is there already, because only the answer was lost.
 */
export async function completeOnboardingProfile(
  draft: RegistrationDraft,
  isAnotherTry: boolean,
): Promise<void> {
  // The record matters more than the photos, which can be taken again.
  await keepUnsentPhotos(draft).catch(() => {});
  const isOpened = isAnotherTry && (await loadOnboardingState()).patientId !== null;
  if (!isOpened) await PatientProfileService.createPatientProfile(draft);
  await forgetDraft().catch(() => {});
  await withTimeLimit(sendUnsentPhotos(), longestWaitForPhotos).catch(() => {});
  // All that was read so far is about somebody without a record.
  await currentHolders().invalidateQueries();
}

async function forgetDraft(): Promise<void> {
  await unfinishedProfile.clear(signedInUserId());
  await RegistrationDraftStore.clear(signedInEmail());
  await deleteForgottenPhotos();
}
