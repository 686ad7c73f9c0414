import { useQueryClient } from '@tanstack/react-query';
import { inMegabytes, largestFile } from '../../../../contract/bucket';
import { longestDocumentTitle } from '../../../../contract/record/record';
import { callAppRpc } from '../../../core/backend/backend';
import { loadStorage } from '../../../core/backend/stored_files';
import { FormDialog } from '../../../core/form/form_dialog';
import type { Questions } from '../../../core/form/form_item';
import { isPageOnTop, type OpenPage, pushView } from '../../../core/navigation/page_stack';
import { showMessageSnack } from '../../../core/navigation/snack';
import { type ChosenDocument, contentTypes } from '../../../core/platform/document_file';
import { type PickLocalized, usePickLocalized } from '../../../core/text/language';
import { pickDocument } from '../../../core/ui/fields/document_source_sheet';
import { isTooLarge, medicalDocumentsProvider, medicalDocumentTypes, sha256Of } from './medical_documents';

interface ReceivingRecord {
  /** Whose folder takes the file. */
  ownerId: string;
  /** Null for the signed-in person's own. */
  patientId: string | null;
  /** What the patient is called. */
  name: string | undefined;
}

/** Asks for a file or a photo and puts it into the record. */
export async function importMedicalDocument(
  pickLocalized: PickLocalized,
  /** Where the document is added. */
  page: OpenPage,
  record: ReceivingRecord,
): Promise<void> {
  const chosen = await pickDocument(pickLocalized('Ajouter au dossier', 'Add to the record'));
  if (!chosen) return;
  if (!isPageOnTop(page)) {
    // Asked about it above the page of another patient, a professional would put it into the wrong record.
    showMessageSnack(
      pickLocalized(
        "Le document n'a pas été ajouté : vous avez quitté la page.",
        'The document was not added: you have left the page.',
      ),
    );
  } else if (chosen === 'otherType') {
    showMessageSnack(
      pickLocalized('Choisissez un fichier PDF, JPEG ou PNG.', 'Choose a PDF, JPEG or PNG file.'),
    );
  } else if (isTooLarge(chosen.file)) {
    showMessageSnack(
      pickLocalized(
        `Fichier trop lourd (${inMegabytes(largestFile['medical-documents'])} Mo au maximum).`,
        `File too large (${inMegabytes(largestFile['medical-documents'])} MB maximum).`,
      ),
    );
  } else {
    await pushView(<DocumentDialog chosen={chosen} {...record} />, 'dialog');
  }
}

interface DocumentDialogProps extends ReceivingRecord {
  chosen: ChosenDocument;
}

const questions = [
  {
    kind: 'select',
    name: 'type',
    label: ['Type de document', 'Document type'],
    options: medicalDocumentTypes.options,
    assumed: 'PRESCRIPTION_EXTERNAL',
  },
  { kind: 'text', name: 'title', label: ['Titre', 'Title'], most: longestDocumentTitle },
] as const satisfies Questions;

function DocumentDialog({ chosen, ownerId, patientId, name }: DocumentDialogProps) {
  const { file, extension } = chosen;
  const pickLocalized = usePickLocalized();
  const holders = useQueryClient();
  return (
    <FormDialog
      name="import_document"
      // What was written about one file says nothing of another.
      about={`${patientId} ${chosen.title} ${file.size}`}
      title={pickLocalized('Ajouter au dossier', 'Add to the record')}
      // A mother may hold the paper of her child.
      subject={
        patientId == null
          ? pickLocalized('Pour votre propre dossier médical', 'For your own medical record')
          : name
      }
      saveLabel={pickLocalized('Ajouter', 'Add')}
      questions={questions}
      start={{ title: chosen.title }}
      save={async ({ type, title }, { steps, onProgress }) => {
        const contentType = contentTypes[extension];
        // The same at each try, so that a file whose answer was lost is neither stored nor listed twice.
        const path = await steps.once(
          'path',
          ownerId,
          () => `${ownerId}/${crypto.randomUUID()}.${extension}`,
        );
        const { uploadFile } = await loadStorage();
        await uploadFile({ bucket: 'medical-documents', path, file, contentType, onProgress });
        await callAppRpc('add_medical_document', {
          p_type: type,
          p_title: title || medicalDocumentTypes.label(pickLocalized, type),
          p_path: path,
          p_sha256: await sha256Of(file),
          p_patient: patientId,
        });
        void holders.invalidateQueries(medicalDocumentsProvider(patientId));
        showMessageSnack(pickLocalized('Document ajouté au dossier.', 'Document added to the record.'));
      }}
    />
  );
}
