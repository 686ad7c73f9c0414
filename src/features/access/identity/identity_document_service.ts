import type { IdentityDocumentType } from '../../../../contract/access/identity';
import { type IdentityStatus, parseIdentityStatus } from '../../../core/account/onboarding';
import { callAppRpc, readBackendClient } from '../../../core/backend/backend';
import { uploadFile } from '../../../core/backend/storage';
import { signedInUserId } from '../../../core/backend/stored_session';

export interface IdentityDocument {
  type: IdentityDocumentType;
  number: string;
  front: Blob;
  back: Blob | null;
  /** A calendar day. */
  expiresOn: string | null;
  /** The name of a document of another kind. */
  otherLabel: string | null;
  /** When these very photos were first sent, in milliseconds. Another try stores them under the same names. */
  firstSentAt: number;
}

const storePhoto = (path: string, file: Blob): Promise<void> =>
  uploadFile({ bucket: 'identity-documents', path, file, contentType: 'image/jpeg' });

/** The document by which the holder of an account proves who she is. */
export const IdentityDocumentService = {
  async submit(document: IdentityDocument): Promise<void> {
    const { type, number, front, back, expiresOn, otherLabel, firstSentAt } = document;
    const name = `${signedInUserId()}/${type.toLowerCase()}-${firstSentAt}`;
    const frontPath = `${name}-recto.jpg`;
    const backPath = back && `${name}-verso.jpg`;
    await storePhoto(frontPath, front);
    if (back && backPath) await storePhoto(backPath, back);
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
