import IcRoundPhotoCamera from '~icons/ic/round-photo-camera';
import IcRoundPhotoLibrary from '~icons/ic/round-photo-library';
import IcRoundPictureAsPdf from '~icons/ic/round-picture-as-pdf';
import { usePage } from '../../navigation/page_context';
import { pushView } from '../../navigation/page_stack';
import { type ChosenDocument, extensionOf, titleFrom } from '../../platform/document_file';
import { preparePhoto } from '../../platform/photo';
import { pickFile } from '../../platform/picture_picker';
import { usePickLocalized } from '../../text/language';
import { DialogFrame } from '../dialogs/dialog_frame';
import { ListRow } from '../lists/list_row';
import { type Picked, pickFrom, pictureOf } from './photo_source_sheet';

const photoLimits = { maxSize: 2400, quality: 0.85 };

/**
 * Lets somebody choose a PDF or an image, or photograph a paper. Answers "otherType" for any other file, and nothing
 * when she thinks better of it.
 */
export async function pickDocument(title: string): Promise<ChosenDocument | 'otherType' | undefined> {
  const picked = await pushView<Picked | File | null>(<DocumentSourceSheet title={title} />, 'sheet');
  if (!picked) return undefined;
  const isPhoto = !(picked instanceof File);
  const file = isPhoto ? await pictureOf(picked) : picked;
  if (!file) return undefined;
  const named = { title: titleFrom(file.name) };
  // A photo becomes the JPEG that its name says; a file that was chosen stays as it is.
  if (isPhoto) return { ...named, file: await preparePhoto(file, photoLimits), extension: 'jpg' };
  const extension = await extensionOf(file);
  return extension ? { ...named, file, extension } : 'otherType';
}

function DocumentSourceSheet({ title }: { title: string }) {
  const page = usePage();
  const pickLocalized = usePickLocalized();
  return (
    <DialogFrame title={title}>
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
