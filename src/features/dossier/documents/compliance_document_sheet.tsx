import type { DocumentParams, RequiredDocumentRow } from '../../../../contract/dossier/documents';
import { callAppRpc } from '../../../core/backend/backend';
import { newDocumentPath, storeDocument } from '../../../core/backend/compliance_storage';
import { signedInUserId } from '../../../core/backend/stored_session';
import { FormDialog } from '../../../core/form/form_dialog';
import type { Questions } from '../../../core/form/form_item';
import { PhotoCaptureField } from '../../../core/form/photo_capture_field';
import { readStoredFile } from '../../../core/platform/file_store';
import { usePickLocalized } from '../../../core/text/language';
import { documentQuestions } from './required_documents';

type Requirement = Pick<RequiredDocumentRow, 'code' | 'label_fr' | 'label_en' | 'has_expiry'>;

interface ComplianceDocumentSheetProps {
  requirement: Requirement;
  /** Null for a document of the signed-in professional. */
  organisationId: string | null;
}

function questionsAbout({ code, has_expiry }: Requirement) {
  const { photo, number, expiry } = documentQuestions({
    code,
    label_fr: 'Photo de la pièce',
    label_en: 'Photo of the document',
  });
  return [
    {
      ...photo,
      capture: {
        Field: PhotoCaptureField,
        galleryLabel: ['Choisir dans la galerie', 'Choose from gallery'],
        limits: { maxSize: 2400, quality: 0.85 },
      },
    },
    number,
    {
      kind: 'text',
      name: 'authority',
      label: ['Autorité émettrice (facultatif)', 'Issuing authority (optional)'],
    },
    // Some authorisations bear no last day.
    { ...expiry, required: false, when: () => has_expiry === true },
    {
      kind: 'note',
      text: [
        "La pièce est chiffrée et visible seulement par l'équipe de vérification.",
        'The document is encrypted and visible only to the verification team.',
      ],
    },
  ] as const satisfies Questions;
}

/** Sends one document that an application needs; closes with true once it has arrived. */
export function ComplianceDocumentSheet({ requirement, organisationId }: ComplianceDocumentSheetProps) {
  const pickLocalized = usePickLocalized();
  const { code, label_fr, label_en } = requirement;
  const owner = organisationId ?? signedInUserId();
  return (
    <FormDialog
      name={`document ${code}`}
      about={owner}
      title={pickLocalized(label_fr, label_en)}
      saveLabel={pickLocalized('Envoyer la pièce', 'Send the document')}
      questions={questionsAbout(requirement)}
      isReady={({ path }) => Boolean(path)}
      save={async ({ path: file, number, authority, expires }, { steps, onProgress }) => {
        const photo = await readStoredFile(file);
        if (!photo) throw new Error('The photo has gone');
        const path = await steps.once('path', file, () => newDocumentPath(owner, code));
        await steps.once('photo', path, () => storeDocument(path, photo, onProgress));
        const document: DocumentParams = {
          p_requirement_code: code,
          p_document_path: path,
          p_number: number || null,
          p_issuing_authority: authority || null,
          p_expires_on: expires,
        };
        if (organisationId)
          await callAppRpc('submit_facility_license', { p_org_id: organisationId, ...document });
        else await callAppRpc('submit_professional_credential', document);
      }}
    />
  );
}
