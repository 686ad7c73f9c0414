import { useState } from 'react';
import IcRoundCameraAlt from '~icons/ic/round-camera-alt';
import IcRoundPerson from '~icons/ic/round-person';
import { showErrorSnack } from '../navigation/snack';
import { writeStoredFile } from '../platform/file_store';
import { usePickLocalized } from '../text/language';
import { TextButton } from '../ui/buttons/text_button';
import { pickPortraitPhoto } from '../ui/fields/photo_source_sheet';
import { useStoredPicture } from '../ui/fields/picture_address';
import styles from './registration_photo.module.css';

interface RegistrationPhotoProps {
  path: string | null;
  onPick: (path: string) => void;
  /** What kind of photo is wanted. */
  note: string;
}

/** The person's own picture, kept on this phone until her account is there. */
export function RegistrationPhoto({ path, onPick, note }: RegistrationPhotoProps) {
  const pickLocalized = usePickLocalized();
  const picture = useStoredPicture(path);
  const [busy, setBusy] = useState(false);
  const add = pickLocalized('Ajouter une photo', 'Add a photo');

  async function pick() {
    setBusy(true);
    try {
      const photo = await pickPortraitPhoto();
      if (!photo) return;
      const name = `tuvela_registration_photo_${Date.now()}.jpg`;
      await writeStoredFile(name, photo);
      onPick(name);
    } catch (failure) {
      showErrorSnack(failure);
    } finally {
      setBusy(false);
    }
  }

  return (
    <div className={styles.photo}>
      <div className={styles.avatar}>
        {picture ? <img src={picture} alt="" /> : <IcRoundPerson aria-hidden="true" />}
        <button type="button" className={styles.camera} aria-label={add} title={add} onClick={pick}>
          <IcRoundCameraAlt aria-hidden="true" />
        </button>
      </div>
      <TextButton
        label={picture ? pickLocalized('Changer la photo', 'Change photo') : add}
        busy={busy}
        onPress={pick}
      />
      <p className={styles.note}>{note}</p>
    </div>
  );
}
