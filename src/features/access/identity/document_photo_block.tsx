import { useId, useState } from 'react';
import IcRoundPhotoCamera from '~icons/ic/round-photo-camera';
import IcRoundPhotoLibrary from '~icons/ic/round-photo-library';
import { showErrorSnack } from '../../../core/navigation/snack';
import { preparePhoto } from '../../../core/platform/photo';
import { type PictureSource, pickPicture } from '../../../core/platform/picture_picker';
import { usePickLocalized } from '../../../core/text/language';
import { OutlinedButton } from '../../../core/ui/buttons/outlined_button';
import { usePictureAddress } from '../../../core/ui/fields/picture_address';
import styles from './document_photo_block.module.css';

interface DocumentPhotoBlockProps {
  title: string;
  photo: Blob | null;
  onPick: (photo: Blob) => void;
  error?: string | null;
}

/** One side of the document; the picture stays in memory until it is sent. */
export function DocumentPhotoBlock({ title, photo, onPick, error }: DocumentPhotoBlockProps) {
  const pickLocalized = usePickLocalized();
  const titleId = useId();
  const address = usePictureAddress(photo);
  const [busy, setBusy] = useState<PictureSource | null>(null);

  async function pick(source: PictureSource) {
    setBusy(source);
    try {
      const picked = await pickPicture(source);
      if (picked) onPick(await preparePhoto(picked, { maxSize: 2000, quality: 0.8 }));
    } catch (failure) {
      showErrorSnack(failure);
    } finally {
      setBusy(null);
    }
  }

  return (
    <section
      className={styles.block}
      aria-labelledby={titleId}
      tabIndex={-1}
      data-invalid={error ? true : undefined}
    >
      <h2 id={titleId} className={styles.title}>
        {title}
      </h2>
      {address && <img className={styles.photo} src={address} alt={title} />}
      <div className={styles.sources}>
        <OutlinedButton
          label={pickLocalized('Prendre une photo', 'Take a photo')}
          icon={<IcRoundPhotoCamera />}
          busy={busy === 'camera'}
          onPress={() => pick('camera')}
        />
        <OutlinedButton
          label={pickLocalized('Galerie', 'Gallery')}
          icon={<IcRoundPhotoLibrary />}
          busy={busy === 'gallery'}
          onPress={() => pick('gallery')}
        />
      </div>
      {error && (
        <p className={styles.error} role="alert">
          {error}
        </p>
      )}
    </section>
  );
}
