import type { OnboardingState } from '../../../core/account/onboarding';
import { type JsonMap, jsonMapOrEmpty, toJsonMapOrNull } from '../../../core/backend/json_map';
import { signedInEmail, signedInUserId } from '../../../core/backend/stored_session';
import { unfinishedApplication } from '../../../core/form/unfinished_form';
import { deleteStoredFile } from '../../../core/platform/file_store';
import { photosIn } from '../documents/form_photos';
import { WizardStateStore } from './wizard_state_store';

export interface UnfinishedApplication {
  form: JsonMap;
  step: number;
  /** What the backend answered to it, until the person goes on with it. */
  verdict?: JsonMap | null;
}

/** Keeps an application that has to be sent, by itself if need be. It carries the address of its owner. */
export const keepForFiling = (form: JsonMap): Promise<void> =>
  WizardStateStore.save({ ...form, login_email: signedInEmail() });

/**
 * The application that the signed-in person has finished but never sent; somebody else's stays where it is, and so does
 * what she filled in for another kind of account.
 */
export async function loadForFiling(accountKind?: string): Promise<JsonMap | null> {
  const form = await WizardStateStore.load(signedInEmail());
  return accountKind && form?.kind && form.kind !== accountKind ? null : form;
}

export async function loadUnfinished(): Promise<UnfinishedApplication | null> {
  const kept = await unfinishedApplication.load(signedInUserId());
  if (!kept) return null;
  const { form, step, verdict } = kept;
  return { form: jsonMapOrEmpty(form), step: Number(step ?? 0), verdict: toJsonMapOrNull(verdict) };
}

export async function keepUnfinished(entered: UnfinishedApplication): Promise<void> {
  await unfinishedApplication.save(signedInUserId(), entered);
}

/** The application waits for the person again, and isn't sent before she says so. */
export async function takeBack(entered: UnfinishedApplication): Promise<void> {
  await keepUnfinished(entered);
  await WizardStateStore.clear(signedInEmail());
}

/** Once an application has arrived, the phone keeps nothing of it. */
export async function forgetApplication(): Promise<void> {
  const [pending, unfinished] = [await loadForFiling(), await loadUnfinished()];
  if (pending) await WizardStateStore.clear(signedInEmail()).catch(() => {});
  if (unfinished) await unfinishedApplication.clear(signedInUserId()).catch(() => {});
  for (const photo of [pending, unfinished?.form].flatMap((form) => photosIn(form ?? {})))
    await deleteStoredFile(photo).catch(() => {});
}

/** Whether the person has finished an application or changed one that was sent back, and the backend lacks that. */
export async function hasUnsentApplication(onboarding: OnboardingState): Promise<boolean> {
  if (onboarding.isPatient) return false;
  const [pending, unfinished] = [await loadForFiling(onboarding.accountKind), await loadUnfinished()];
  const form = pending ?? unfinished?.form;
  if (!form) return false;
  // This phone never began to send it: she has applied with another one instead.
  const isOutdated = onboarding.hasAccountRecord && !form.filed;
  if (onboarding.approved || isOutdated) {
    await forgetApplication();
    return false;
  }
  return pending != null || !unfinished?.verdict;
}
