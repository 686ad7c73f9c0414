import { uploadProfilePhoto } from '../../../core/account/upload_profile_photo';
import { fieldsOf } from '../../../core/backend/json_map';
import { signedInUserId } from '../../../core/backend/stored_session';
import { keepForm } from '../../../core/form/unfinished_form';
import { deleteStoredFile, readStoredFile } from '../../../core/platform/file_store';
import { type IdentityDocument, IdentityDocumentService } from './identity_document_service';
import { isDocumentNumber, toIdentityDocumentType } from './identity_document_types';

/** What a registration has photographed, and what belongs to the document. The photos are files on this phone. */
export interface RegistrationPhotos {
  photoLocalPath: string | null;
  idType: string;
  idNumber: string;
  /** The name of a document of another kind. */
  idOtherLabel: string;
  /** A calendar day. */
  idExpires: string | null;
  idFrontPath: string | null;
  idBackPath: string | null;
}

/**
 * The photos of a registration and what belongs to them. They are kept apart from the draft until they have
 * arrived: when the network swallows one, the record is there already, and nobody has to take the photo again.
 */
const unsentPhotos = keepForm('tuvela.unsent_registration_photos.v1');

export async function keepUnsentPhotos(photos: RegistrationPhotos, firstSentAt = Date.now()): Promise<void> {
  const { photoLocalPath, idType, idNumber, idOtherLabel, idExpires, idFrontPath, idBackPath } = photos;
  if (!photoLocalPath && !idFrontPath) return;
  const kept = { photoLocalPath, idType, idNumber, idOtherLabel, idExpires, idFrontPath, idBackPath };
  await unsentPhotos.save(signedInUserId(), { ...kept, firstSentAt });
}

async function loadUnsentPhotos(): Promise<{ photos: RegistrationPhotos; firstSentAt: number } | null> {
  const kept = await unsentPhotos.load(signedInUserId());
  if (!kept) return null;
  const { text, number } = fieldsOf<RegistrationPhotos & { firstSentAt: number }>(kept);
  const photos = {
    photoLocalPath: text('photoLocalPath'),
    idType: text('idType') ?? '',
    idNumber: text('idNumber') ?? '',
    idOtherLabel: text('idOtherLabel') ?? '',
    idExpires: text('idExpires')?.slice(0, 10) ?? null,
    idFrontPath: text('idFrontPath'),
    idBackPath: text('idBackPath'),
  };
  return { photos, firstSentAt: number('firstSentAt') ?? Date.now() };
}

const readFile = async (path: string | null): Promise<Blob | null> => (path ? readStoredFile(path) : null);

async function readDocument(): Promise<IdentityDocument | null> {
  const kept = await loadUnsentPhotos();
  const front = kept && (await readFile(kept.photos.idFrontPath));
  if (!front) return null;
  const { photos, firstSentAt } = kept;
  return {
    type: toIdentityDocumentType(photos.idType),
    number: photos.idNumber,
    front,
    back: await readFile(photos.idBackPath),
    expiresOn: photos.idExpires,
    otherLabel: photos.idOtherLabel,
    firstSentAt,
  };
}

/** Deletes the photos that have arrived, and the rest when nothing is left to send. */
async function forget(...paths: ('photoLocalPath' | 'idFrontPath' | 'idBackPath')[]): Promise<void> {
  const kept = await loadUnsentPhotos();
  if (!kept) return;
  const { photos, firstSentAt } = kept;
  for (const path of paths) {
    if (photos[path]) await deleteStoredFile(photos[path]);
    photos[path] = null;
  }
  if (photos.photoLocalPath || photos.idFrontPath) await keepUnsentPhotos(photos, firstSentAt);
  else await unsentPhotos.clear(signedInUserId());
}

export const forgetUnsentDocument = (): Promise<void> => forget('idFrontPath', 'idBackPath');

async function sendPortrait(): Promise<void> {
  const kept = await loadUnsentPhotos();
  const portrait = kept && (await readFile(kept.photos.photoLocalPath));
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
  Boolean((await loadUnsentPhotos())?.photos.idFrontPath);

/** That document as the page that sends one holds it, unless it arrives after all. */
export async function readUnsentDocument() {
  await sending;
  const kept = await loadUnsentPhotos();
  if (!kept?.photos.idFrontPath) return null;
  const { idType, idNumber, idOtherLabel, idExpires, idFrontPath, idBackPath } = kept.photos;
  return {
    document: {
      type: toIdentityDocumentType(idType),
      number: idNumber,
      otherLabel: idOtherLabel,
      expiresOn: idExpires,
      front: idFrontPath,
      back: idBackPath,
    },
    firstSentAt: kept.firstSentAt,
  };
}
