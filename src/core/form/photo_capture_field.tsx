import { useId, useState } from 'react';
import IcRoundPhotoCamera from '~icons/ic/round-photo-camera';
import IcRoundPhotoLibrary from '~icons/ic/round-photo-library';
import { usePage } from '../navigation/page_context';
import { showErrorSnack } from '../navigation/snack';
import { preparePhoto } from '../platform/photo';
import type { PictureSource } from '../platform/picture_picker';
import { noteTyping } from '../platform/typed_work';
import { usePickLocalized } from '../text/language';
import { useWording } from '../text/wording';
import { OutlinedButton } from '../ui/buttons/outlined_button';
import { WhatAbout } from '../ui/buttons/what_about';
import { pickAndStorePhoto, pickFrom, pictureOf } from '../ui/fields/photo_source_sheet';
import { useStoredPicture } from '../ui/fields/picture_address';
import { useFormField } from './form_field';
import type { PhotoCapture, PhotoQuestion } from './form_item';
import styles from './photo_capture_field.module.css';
import { textOf } from './text_answer';

/** One photo of a form, with the camera and the gallery side by side. */
export function PhotoCaptureField(question: PhotoQuestion & { capture: PhotoCapture }) {
  const { name, label, note, tag } = question;
  const { galleryLabel, limits } = question.capture;
  const page = usePage();
  const pickLocalized = usePickLocalized();
  const text = useWording();
  const id = useId();
  const { value, error, change } = useFormField(name);
  const picture = useStoredPicture(textOf(value) || null);
  const [busy, setBusy] = useState<PictureSource | null>(null);

  async function take(source: PictureSource) {
    setBusy(source);
    try {
      const path = await pickAndStorePhoto(tag, async () => {
        const picked = await pickFrom(source);
        const file = picked && (await pictureOf(picked));
        return file ? preparePhoto(file, limits) : undefined;
      });
      if (!path) return;
      change(path);
      noteTyping(page.key);
    } catch (failure) {
      showErrorSnack(failure);
    } finally {
      setBusy(null);
    }
  }

  return (
    <section className={styles.field} aria-labelledby={id}>
      <h2 id={id} className={styles.title}>
        {text(label)}
      </h2>
      {note && <p className={styles.note}>{text(note)}</p>}
      {picture && (
        <img className={styles.photo} src={picture} alt={pickLocalized('Photo ajoutée', 'Photo added')} />
      )}
      <WhatAbout value={text(label)}>
        <div className={styles.buttons}>
          <OutlinedButton
            label={pickLocalized('Prendre une photo', 'Take a photo')}
            icon={<IcRoundPhotoCamera />}
            busy={busy === 'camera'}
            onPress={() => take('camera')}
          />
          <OutlinedButton
            label={text(galleryLabel)}
            icon={<IcRoundPhotoLibrary />}
            busy={busy === 'gallery'}
            onPress={() => take('gallery')}
          />
        </div>
      </WhatAbout>
      {error && (
        <p className={styles.error} role="alert">
          {error}
        </p>
      )}
    </section>
  );
}
