import { uploadProfilePhoto } from '../../../core/account/upload_profile_photo';
import { signedInUserId } from '../../../core/backend/stored_session';
import { keepForm } from '../../../core/form/unfinished_form';
import { deleteStoredFile, readStoredFile } from '../../../core/platform/file_store';
import {
  draftFromJson,
  draftToJson,
  newRegistrationDraft,
  type RegistrationDraft,
} from '../../sign_up/registration/registration_draft';
import { type IdentityDocument, IdentityDocumentService } from './identity_document_service';
import { isDocumentNumber, toIdentityDocumentType } from './identity_document_types';

/**
 * The photos of a registration and what belongs to them. They are kept apart from the draft until they have
 * arrived: when the network swallows one, the record is there already, and nobody has to take the photo again.
 */
const unsentPhotos = keepForm('tuvela.unsent_registration_photos.v1');

export async function keepUnsentPhotos(draft: RegistrationDraft, firstSentAt = Date.now()): Promise<void> {
  const { photoLocalPath, idType, idNumber, idOtherLabel, idExpires, idFrontPath, idBackPath } = draft;
  if (!photoLocalPath && !idFrontPath) return;
  const photos = { photoLocalPath, idType, idNumber, idOtherLabel, idExpires, idFrontPath, idBackPath };
  await unsentPhotos.save(signedInUserId(), { ...draftToJson(newRegistrationDraft(photos)), firstSentAt });
}

async function loadUnsentPhotos() {
  const kept = await unsentPhotos.load(signedInUserId());
  const draft = draftFromJson(kept);
  return draft && { draft, firstSentAt: Number(kept?.firstSentAt) };
}

const readFile = async (path: string | null): Promise<Blob | null> => (path ? readStoredFile(path) : null);

async function readDocument(): Promise<IdentityDocument | null> {
  const kept = await loadUnsentPhotos();
  const front = kept && (await readFile(kept.draft.idFrontPath));
  if (!front) return null;
  const { draft, firstSentAt } = kept;
  return {
    type: toIdentityDocumentType(draft.idType),
    number: draft.idNumber,
    front,
    back: await readFile(draft.idBackPath),
    expiresOn: draft.idExpires,
    otherLabel: draft.idOtherLabel,
    firstSentAt,
  };
}

/** Deletes the photos that have arrived, and the rest when nothing is left to send. */
async function forget(...paths: ('photoLocalPath' | 'idFrontPath' | 'idBackPath')[]): Promise<void> {
  const kept = await loadUnsentPhotos();
  if (!kept) return;
  const { draft, firstSentAt } = kept;
  for (const path of paths) {
    if (draft[path]) await deleteStoredFile(draft[path]);
    draft[path] = null;
  }
  if (draft.photoLocalPath || draft.idFrontPath) await keepUnsentPhotos(draft, firstSentAt);
  else await unsentPhotos.clear();
}

export const forgetUnsentDocument = (): Promise<void> => forget('idFrontPath', 'idBackPath');

async function sendPortrait(): Promise<void> {
  const kept = await loadUnsentPhotos();
  const portrait = kept && (await readFile(kept.draft.photoLocalPath));
  if (!portrait) return;
  await uploadProfilePhoto(portrait, kept.firstSentAt);
  await forget('photoLocalPath');
}

async function submitDraftIdentityDocument(): Promise<void> {
  const document = await readDocument();
  if (!document || !isDocumentNumber(document.number)) return;
  await IdentityDocumentService.submit(document);
  await forgetUnsentDocument();
}

async function sendAll(): Promise<void> {
  await sendPortrait().catch(() => {});
  await submitDraftIdentityDocument().catch(() => {});
}

let sending: Promise<void> | null = null;

/**
 * Sends the photos that a registration has left on this phone. What fails now stays there for another time. Whoever
 * asks while they are on their way waits for the same ones, so that nothing is sent twice.
 */
export function sendUnsentPhotos(): Promise<void> {
  sending ??= sendAll().finally(() => {
    sending = null;
  });
  return sending;
}

/** Whether an identity document that was photographed at sign-up hasn't reached the backend yet. */
export const hasUnsentDocument = async (): Promise<boolean> =>
  Boolean((await loadUnsentPhotos())?.draft.idFrontPath);

/** That document, unless it arrives after all. */
export async function readUnsentDocument(): Promise<IdentityDocument | null> {
  await sending;
  return readDocument();
}
