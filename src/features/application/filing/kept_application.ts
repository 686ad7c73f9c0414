import { type JsonMap, jsonMapOrEmpty, toJsonMapOrNull } from '../../../core/backend/json_map';
import { readStoredSession, signedInUserId } from '../../../core/backend/stored_session';
import { unfinishedApplication } from '../../accounts/registration/unfinished_form';
import { WizardStateStore } from '../../accounts/registration/wizard_state_store';

export interface UnfinishedApplication {
  form: JsonMap;
  step: number;
  /** What the backend answered to it, until the person goes on with it. */
  verdict?: JsonMap | null;
}

const ownEmail = (): string | undefined => readStoredSession()?.user?.email?.toLowerCase();

/** Keeps an application that has to be sent, by itself if need be. It carries the address of its owner. */
export const keepForFiling = (form: JsonMap): Promise<void> =>
  WizardStateStore.save({ ...form, login_email: ownEmail() });

/** The application that the signed-in person has finished but never sent; somebody else's stays where it is. */
export async function loadForFiling(): Promise<JsonMap | null> {
  const form = await WizardStateStore.load();
  return form && String(form.login_email).toLowerCase() === ownEmail() ? form : null;
}

export async function loadUnfinished(): Promise<UnfinishedApplication | null> {
  const kept = await unfinishedApplication.load(signedInUserId());
  if (!kept) return null;
  const { form, step, verdict } = kept;
  return { form: jsonMapOrEmpty(form), step: Number(step ?? 0), verdict: toJsonMapOrNull(verdict) };
}

export const keepUnfinished = (entered: UnfinishedApplication): Promise<void> =>
  unfinishedApplication.save(signedInUserId(), entered);

/** The application waits for the person again, and isn't sent before she says so. */
export async function takeBack(entered: UnfinishedApplication): Promise<void> {
  await keepUnfinished(entered);
  await WizardStateStore.clear();
}

export async function forgetApplication(): Promise<void> {
  if (await loadForFiling()) await WizardStateStore.clear();
  if (await loadUnfinished()) await unfinishedApplication.clear();
}

/** Whether the person has finished an application or changed one that was sent back, and the backend lacks that. */
export async function hasUnsentApplication(): Promise<boolean> {
  if (await loadForFiling()) return true;
  const unfinished = await loadUnfinished();
  return unfinished !== null && !unfinished.verdict;
}
