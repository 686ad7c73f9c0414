import { useState } from 'react';
import IcRoundAddAPhoto from '~icons/ic/round-add-a-photo';
import IcRoundCheckCircle from '~icons/ic/round-check-circle';
import IcRoundUploadFile from '~icons/ic/round-upload-file';
import { showErrorSnack } from '../../navigation/snack';
import { usePickLocalized } from '../../text/language';
import { Spinner } from '../pages/spinner';
import styles from './document_photo_tile.module.css';
import { useStoredPicture } from './picture_address';

interface DocumentPhotoTileProps {
  label: string;
  /** Under which name the photo is kept on this phone. */
  path: string | null | undefined;
  /** Takes the photo, usually with `pickAndStorePhoto`; the tile waits for it and tells of a failure. */
  onPress: () => Promise<unknown>;
  required?: boolean;
  /** The photo is missing, or something about it is. */
  hasError?: boolean;
}

/** One photographed document in a form. */
export function DocumentPhotoTile({ label, path, onPress, required, hasError }: DocumentPhotoTileProps) {
  const pickLocalized = usePickLocalized();
  const picture = useStoredPicture(path ?? null);
  const [isBusy, setBusy] = useState(false);
  const press = async () => {
    if (isBusy) return;
    setBusy(true);
    try {
      await onPress();
    } catch (failure) {
      showErrorSnack(failure);
    } finally {
      setBusy(false);
    }
  };
  return (
    <button
      type="button"
      className={styles.tile}
      data-invalid={hasError || undefined}
      data-taken={picture ? true : undefined}
      aria-busy={isBusy || undefined}
      onClick={press}
    >
      {picture ? (
        <img className={styles.photo} src={picture} alt="" />
      ) : (
        <IcRoundUploadFile aria-hidden="true" />
      )}
      <span className={styles.label}>
        {label}
        {required && '\u00a0*'}
      </span>
      {isBusy ? (
        <Spinner />
      ) : picture ? (
        <IcRoundCheckCircle
          aria-hidden={false}
          aria-label={pickLocalized('Photo ajoutée', 'Photo added')}
          role="img"
        />
      ) : (
        <IcRoundAddAPhoto aria-hidden="true" />
      )}
    </button>
  );
}
