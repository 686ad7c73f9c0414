import { uploadProfilePhoto } from '../../../core/account/upload_profile_photo';
import { signedInUserId } from '../../../core/backend/stored_session';
import { deleteStoredFile, readStoredFile } from '../../../core/platform/file_store';
import {
  type IdentityDocument,
  IdentityDocumentService,
} from '../identity_document/identity_document_service';
import { isDocumentNumber, toIdentityDocumentType } from '../identity_document/identity_document_types';
import {
  draftFromJson,
  draftToJson,
  newRegistrationDraft,
  type RegistrationDraft,
} from './registration_draft';
import { keepForm } from './unfinished_form';

/**
 * The photos of a registration and what belongs to them. They are kept apart from the draft until they have
 * arrived: when the network swallows one, the record is there already, and nobody has to take the photo again.
 */
const unsentPhotos = keepForm('tuvela.unsent_registration_photos.v1');

export async function keepUnsentPhotos(draft: RegistrationDraft): Promise<void> {
  const { photoLocalPath, idType, idNumber, idOtherLabel, idExpires, idFrontPath, idBackPath } = draft;
  if (!photoLocalPath && !idFrontPath) return;
  const photos = { photoLocalPath, idType, idNumber, idOtherLabel, idExpires, idFrontPath, idBackPath };
  await unsentPhotos.save(signedInUserId(), draftToJson(newRegistrationDraft(photos)));
}

const loadUnsentPhotos = async (): Promise<RegistrationDraft | null> =>
  draftFromJson(await unsentPhotos.load(signedInUserId()));

const readFile = async (path: string | null): Promise<Blob | null> => (path ? readStoredFile(path) : null);

async function readDocument(draft: RegistrationDraft): Promise<IdentityDocument | null> {
  const front = await readFile(draft.idFrontPath);
  if (!front) return null;
  return {
    type: toIdentityDocumentType(draft.idType),
    number: draft.idNumber,
    front,
    back: await readFile(draft.idBackPath),
    expiresOn: draft.idExpires,
    otherLabel: draft.idOtherLabel,
  };
}

/** The identity document that was photographed at sign-up but hasn't reached the backend yet. */
export async function readUnsentDocument(): Promise<IdentityDocument | null> {
  const draft = await loadUnsentPhotos();
  return draft && readDocument(draft);
}

/** Deletes the photos that have arrived, and the rest when nothing is left to send. */
async function forget(...paths: ('photoLocalPath' | 'idFrontPath' | 'idBackPath')[]): Promise<void> {
  const kept = await loadUnsentPhotos();
  if (!kept) return;
  for (const path of paths) {
    if (kept[path]) await deleteStoredFile(kept[path]);
    kept[path] = null;
  }
  if (kept.photoLocalPath || kept.idFrontPath) await keepUnsentPhotos(kept);
  else await unsentPhotos.clear();
}

export const forgetUnsentDocument = (): Promise<void> => forget('idFrontPath', 'idBackPath');

/** Sends the picture of the person herself. What fails now is sent another time. */
export async function sendUnsentPortrait(): Promise<void> {
  try {
    const portrait = await readFile((await loadUnsentPhotos())?.photoLocalPath ?? null);
    if (!portrait) return;
    await uploadProfilePhoto(portrait);
    await forget('photoLocalPath');
  } catch {}
}

/** Sends the identity document. Whatever goes wrong, it can be sent from its own page later. */
export async function submitDraftIdentityDocument(): Promise<void> {
  try {
    const document = await readUnsentDocument();
    if (!document || !isDocumentNumber(document.number)) return;
    await IdentityDocumentService.submit(document);
    await forgetUnsentDocument();
  } catch {}
}
