import { type IdentityStatus, parseIdentityStatus } from '../../../core/account/onboarding';
import { callAppRpc, readBackendClient } from '../../../core/backend/backend';
import { uploadFileOnce } from '../../../core/backend/storage';
import { signedInUserId } from '../../../core/backend/stored_session';
import type { IdentityDocumentType } from './identity_document_types';

const bucket = 'identity-documents';

export interface IdentityDocument {
  type: IdentityDocumentType;
  number: string;
  front: Blob;
  back: Blob | null;
  /** A calendar day. */
  expiresOn: string | null;
  /** The name of a document of another kind. */
  otherLabel: string | null;
  /** When these photos were first sent, in milliseconds, if that is known from before a restart. */
  firstSentAt?: number;
}

/** The photos of the last attempt, under which name they are stored, and which of them have arrived. */
interface Attempt {
  name: string;
  front: Blob;
  back: Blob | null;
  stored: Set<string>;
}

let lastAttempt: Attempt | null = null;

/** The same photos keep their names, so that another try sends only what hasn't arrived yet. */
function attemptFor(userId: string, { type, front, back, firstSentAt }: IdentityDocument): Attempt {
  const start = `${userId}/${type.toLowerCase()}-`;
  const isSame = lastAttempt?.front === front && lastAttempt.back === back;
  if (lastAttempt && isSame && lastAttempt.name.startsWith(start)) return lastAttempt;
  lastAttempt = { name: `${start}${firstSentAt ?? Date.now()}`, front, back, stored: new Set() };
  return lastAttempt;
}

async function store({ stored }: Attempt, path: string, photo: Blob): Promise<void> {
  if (stored.has(path)) return;
  await uploadFileOnce(bucket, path, photo, 'image/jpeg');
  stored.add(path);
}

/** The document by which the holder of an account proves who she is. */
export const IdentityDocumentService = {
  async submit(document: IdentityDocument): Promise<void> {
    const { type, number, front, back, expiresOn, otherLabel } = document;
    const attempt = attemptFor(signedInUserId(), document);
    const frontPath = `${attempt.name}-recto.jpg`;
    const backPath = back && `${attempt.name}-verso.jpg`;
    await store(attempt, frontPath, front);
    if (back && backPath) await store(attempt, backPath, back);
    await callAppRpc('submit_identity_document', {
      p_type: type,
      p_number: number.trim(),
      p_front_path: frontPath,
      p_back_path: backPath,
      p_issued_on: null,
      p_expires_on: expiresOn,
      p_issuing_authority: null,
      p_other_label: type === 'OTHER_OFFICIAL_DOCUMENT' ? (otherLabel?.trim() ?? null) : null,
    });
  },

  async readIdentityStatus(): Promise<IdentityStatus> {
    const { rest } = await readBackendClient();
    const { data, error } = await rest
      .schema('identity')
      .from('account_identity')
      .select('status')
      .eq('user_id', signedInUserId())
      .maybeSingle();
    if (error) throw error;
    return parseIdentityStatus(data?.status ?? null);
  },
};
