import { writeStoredFile } from '../platform/file_store';
import { usePickLocalized } from '../text/language';
import { DocumentPhotoTile } from '../ui/fields/document_photo_tile';
import { pickPortraitPhoto } from '../ui/fields/photo_source_sheet';

interface RegistrationPhotoProps {
  path: string | null;
  onPick: (path: string) => void;
  /** What kind of photo is wanted. */
  note: string;
}

/** The person's own picture, kept on this phone until her account is there. */
export function RegistrationPhoto({ path, onPick, note }: RegistrationPhotoProps) {
  const pickLocalized = usePickLocalized();
  return (
    <DocumentPhotoTile
      isPortrait
      label={pickLocalized('Votre photo', 'Your photo')}
      photo={path}
      note={note}
      onPress={async () => {
        const photo = await pickPortraitPhoto();
        if (!photo) return;
        const name = `tuvela_registration_photo_${Date.now()}.jpg`;
        await writeStoredFile(name, photo);
        onPick(name);
      }}
    />
  );
}
