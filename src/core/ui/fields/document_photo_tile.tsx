import { useId, useState } from 'react';
import IcRoundAddAPhoto from '~icons/ic/round-add-a-photo';
import IcRoundCheckCircle from '~icons/ic/round-check-circle';
import IcRoundPerson from '~icons/ic/round-person';
import { showErrorSnack } from '../../navigation/snack';
import { usePickLocalized } from '../../text/language';
import { Spinner } from '../pages/spinner';
import styles from './document_photo_tile.module.css';
import { usePictureAddress, useStoredPicture } from './picture_address';

interface DocumentPhotoTileProps {
  label: string;
  /** The photo, or the name under which it is kept on this phone. */
  photo: Blob | string | null | undefined;
  /** Takes the photo, usually with `pickAndStorePhoto`; the tile waits for it and tells of a failure. */
  onPress: () => Promise<unknown>;
  required?: boolean;
  /** Why the photo can't stay as it is, or that it is missing. */
  error?: string | null;
  /** What has to be seen on it. */
  note?: string;
  /** The picture of a face, which is shown round and small. */
  isPortrait?: boolean;
}

/** One photo in a form: of a document, or of a person. */
export function DocumentPhotoTile(props: DocumentPhotoTileProps) {
  const { label, photo, onPress, required, error, note, isPortrait } = props;
  const pickLocalized = usePickLocalized();
  const id = useId();
  const stored = useStoredPicture(typeof photo === 'string' ? photo : null);
  const held = usePictureAddress(photo instanceof Blob ? photo : null);
  const picture = stored ?? held;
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
  const empty = isPortrait ? <IcRoundPerson /> : <IcRoundAddAPhoto />;
  return (
    <div>
      <button
        type="button"
        className={styles.tile}
        data-invalid={error ? true : undefined}
        data-taken={picture ? true : undefined}
        data-portrait={isPortrait}
        aria-busy={isBusy || undefined}
        aria-describedby={error || note ? id : undefined}
        onClick={press}
      >
        {picture ? (
          <img className={styles.photo} src={picture} alt="" />
        ) : (
          <span className={styles.empty} aria-hidden="true">
            {empty}
          </span>
        )}
        {isPortrait && (
          <span className={styles.badge} aria-hidden="true">
            <IcRoundAddAPhoto />
          </span>
        )}
        <span className={styles.texts}>
          <span className={styles.label}>
            {label}
            {required && '\u00a0*'}
          </span>
          <span className={styles.action}>
            {picture
              ? pickLocalized('Changer la photo', 'Change photo')
              : pickLocalized('Ajouter une photo', 'Add a photo')}
          </span>
        </span>
        {isBusy && <Spinner />}
        {!isBusy && picture && (
          <IcRoundCheckCircle
            className={styles.done}
            aria-hidden={false}
            aria-label={pickLocalized('Photo ajoutée', 'Photo added')}
            role="img"
          />
        )}
      </button>
      {(error || note) && (
        <p id={id} className={styles.below}>
          {error && <span className={styles.error}>{error}</span>}
          {note}
        </p>
      )}
    </div>
  );
}
