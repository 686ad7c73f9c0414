import { useQueryClient } from '@tanstack/react-query';
import IcRoundPhotoCamera from '~icons/ic/round-photo-camera';
import IcRoundPhotoLibrary from '~icons/ic/round-photo-library';
import IcRoundPictureAsPdf from '~icons/ic/round-picture-as-pdf';
import { callAppRpc } from '../../../core/backend/backend';
import { uploadFile } from '../../../core/backend/storage';
import { FormDialog } from '../../../core/form/form_dialog';
import type { Questions } from '../../../core/form/form_item';
import { usePage } from '../../../core/navigation/page_context';
import { isPageOnTop, type OpenPage, pushView } from '../../../core/navigation/page_stack';
import { showMessageSnack } from '../../../core/navigation/snack';
import { preparePhoto } from '../../../core/platform/photo';
import { pickFile } from '../../../core/platform/picture_picker';
import { type PickLocalized, usePickLocalized } from '../../../core/text/language';
import { DialogFrame } from '../../../core/ui/dialogs/dialog_frame';
import { type Picked, pickFrom, pictureOf } from '../../../core/ui/fields/photo_source_sheet';
import { ListRow } from '../../../core/ui/lists/list_row';
import {
  type ChosenDocument,
  contentTypes,
  extensionOf,
  isTooLarge,
  medicalDocumentsProvider,
  medicalDocumentTypes,
  sha256Of,
  titleFrom,
} from './medical_documents';

const photoLimits = { maxSize: 2400, quality: 0.85 };

/** Asks for a file or a photo and puts it into the record. */
export async function importMedicalDocument(
  pickLocalized: PickLocalized,
  /** Where the document is added. */
  page: OpenPage,
  /** Whose folder takes the file. */
  ownerId: string,
  patientId: string | null,
): Promise<void> {
  const picked = await pushView<Picked | File | null>(<DocumentSourceSheet />, 'sheet');
  if (!picked) return;
  const isPhoto = !(picked instanceof File);
  const file = isPhoto ? await pictureOf(picked) : picked;
  if (!file) return;
  const chosen = await prepare(file, isPhoto);
  if (!isPageOnTop(page)) {
    // Asked about it above the page of another patient, a professional would put it into the wrong record.
    showMessageSnack(
      pickLocalized(
        "Le document n'a pas été ajouté : vous avez quitté la page.",
        'The document was not added: you have left the page.',
      ),
    );
  } else if (!chosen) {
    showMessageSnack(
      pickLocalized('Choisissez un fichier PDF, JPEG ou PNG.', 'Choose a PDF, JPEG or PNG file.'),
    );
  } else if (isTooLarge(chosen.file)) {
    showMessageSnack(
      pickLocalized('Fichier trop lourd (20 Mo au maximum).', 'File too large (20 MB maximum).'),
    );
  } else {
    await pushView(<DocumentDialog chosen={chosen} ownerId={ownerId} patientId={patientId} />, 'dialog');
  }
}

/** A photo becomes the JPEG that its name says; a file that was chosen stays as it is. */
async function prepare(file: File, isPhoto: boolean): Promise<ChosenDocument | null> {
  const title = titleFrom(file.name);
  if (isPhoto) return { file: await preparePhoto(file, photoLimits), title, extension: 'jpg' };
  const extension = await extensionOf(file);
  return extension && { file, title, extension };
}

function DocumentSourceSheet() {
  const page = usePage();
  const pickLocalized = usePickLocalized();
  return (
    <DialogFrame title={pickLocalized('Ajouter au dossier', 'Add to the record')}>
      <ListRow
        leading={<IcRoundPictureAsPdf />}
        title={pickLocalized('Fichier PDF ou image', 'PDF file or image')}
        onPress={() => page.close(pickFile('.pdf,.jpg,.jpeg,.png'))}
      />
      <ListRow
        leading={<IcRoundPhotoCamera />}
        title={pickLocalized('Prendre en photo', 'Take a photo')}
        onPress={() => page.close(pickFrom('camera'))}
      />
      <ListRow
        leading={<IcRoundPhotoLibrary />}
        title={pickLocalized('Depuis la galerie', 'From the gallery')}
        onPress={() => page.close(pickFrom('gallery'))}
      />
    </DialogFrame>
  );
}

interface DocumentDialogProps {
  chosen: ChosenDocument;
  ownerId: string;
  patientId: string | null;
}

const questions = [
  {
    kind: 'select',
    name: 'type',
    label: ['Type de document', 'Document type'],
    options: medicalDocumentTypes.options,
    assumed: 'PRESCRIPTION_EXTERNAL',
  },
  { kind: 'text', name: 'title', label: ['Titre', 'Title'], most: 120 },
] as const satisfies Questions;

function DocumentDialog({ chosen, ownerId, patientId }: DocumentDialogProps) {
  const { file, extension } = chosen;
  const pickLocalized = usePickLocalized();
  const holders = useQueryClient();
  return (
    <FormDialog
      name="import_document"
      // What was written about one file says nothing of another.
      about={`${patientId} ${chosen.title} ${file.size}`}
      title={pickLocalized('Ajouter au dossier', 'Add to the record')}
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
