import { type JsonMap, toJsonMapOrNull } from '../../../core/backend/json_map';
import { userIdOrNull } from '../../../core/backend/stored_session';
import { keepForm } from '../../../core/form/unfinished_form';

/**
 * The list of earlier hand-overs shows a draft, and can't open it again. On the phone it was written on, its writer
 * goes on with it.
 */
const drafts = keepForm('tuvela.handoff_draft.v1');

/** In milliseconds: what was written before tells of another day. */
const longestKept = 86_400_000;

/** Under whom the draft for a patient is kept. */
export const draftOwner = (patientId: string): string => `${userIdOrNull()} ${patientId}`;

/** Null removes it. */
export const keepOwnDraft = (owner: string, draft: JsonMap | null): Promise<void> =>
  draft ? drafts.save(owner, { draft, at: Date.now() }) : drafts.clear(owner);

/** Null when there is none from today. */
export async function readOwnDraft(patientId: string): Promise<JsonMap | null> {
  const kept = await drafts.load(draftOwner(patientId)).catch(() => null);
  const isFresh = kept != null && Date.now() - Number(kept.at) < longestKept;
  return isFresh ? toJsonMapOrNull(kept.draft) : null;
}
