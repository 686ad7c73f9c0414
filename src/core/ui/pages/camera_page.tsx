import { useEffect, useRef, useState } from 'react';
import IcRoundPhotoCamera from '~icons/ic/round-photo-camera';
import { usePage } from '../../navigation/page_context';
import { showErrorSnack } from '../../navigation/snack';
import { openCamera, takeFrame } from '../../platform/camera';
import { type PictureSource, pickPicture } from '../../platform/picture_picker';
import { usePickLocalized } from '../../text/language';
import { PrimaryButton } from '../buttons/primary_button';
import { TextButton } from '../buttons/text_button';
import { AppTopBar } from './app_top_bar';
import styles from './camera_page.module.css';

/**
 * Takes a photo without leaving the application, for phones whose own camera leaves no memory for it. Resolves with the
 * photo, or with nothing.
 */
export function CameraPage({ source }: { source: PictureSource }) {
  const page = usePage();
  const pickLocalized = usePickLocalized();
  const preview = useRef<HTMLVideoElement>(null);
  const [state, setState] = useState<'starting' | 'on' | 'unavailable'>('starting');

  useEffect(() => {
    const leaving = new AbortController();
    const facingMode = source === 'frontCamera' ? 'user' : 'environment';
    const start = async () => {
      const { stream } = await openCamera(leaving.signal, { width: 2400, facingMode });
      if (!preview.current) return;
      preview.current.srcObject = stream;
      await preview.current.play();
      setState('on');
    };
    start().catch(() => {
      if (!leaving.signal.aborted) setState('unavailable');
    });
    return () => leaving.abort();
  }, [source]);

  async function takePhoto() {
    if (!preview.current) return;
    try {
      page.close(await takeFrame(preview.current));
    } catch (failure) {
      showErrorSnack(failure);
    }
  }

  return (
    <>
      <AppTopBar title={pickLocalized('Prendre une photo', 'Take a photo')} />
      <main className={styles.view}>
        <video ref={preview} className={styles.picture} playsInline muted />
      </main>
      <div className={styles.buttons}>
        {state !== 'unavailable' && (
          <PrimaryButton
            label={pickLocalized('Photographier', 'Take the picture')}
            icon={<IcRoundPhotoCamera />}
            disabled={state === 'starting'}
            onPress={takePhoto}
          />
        )}
        <TextButton
          label={pickLocalized("Utiliser l'appareil photo du téléphone", "Use the phone's own camera")}
          onPress={async () => {
            const file = await pickPicture(source);
            if (file) page.close(file);
          }}
        />
      </div>
    </>
  );
}
