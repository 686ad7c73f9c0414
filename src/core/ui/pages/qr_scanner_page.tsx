import { useEffect, useEffectEvent, useRef, useState } from 'react';
import IcRoundClose from '~icons/ic/round-close';
import IcRoundFlashlightOn from '~icons/ic/round-flashlight-on';
import IcRoundNoPhotography from '~icons/ic/round-no-photography';
import { usePage } from '../../navigation/page_context';
import { type Camera, isCameraRefused } from '../../platform/camera';
import { scanForCode } from '../../platform/code_scan';
import { usePickLocalized } from '../../text/language';
import { IconButton } from '../buttons/icon_button';
import { TextButton } from '../buttons/text_button';
import { AppTopBar } from './app_top_bar';
import styles from './qr_scanner_page.module.css';

/** Behind `openQrScanner`, which most people who could press it never do. */
export function QrScannerPage({ title }: { title: string }) {
  const page = usePage();
  const pickLocalized = usePickLocalized();
  const video = useRef<HTMLVideoElement>(null);
  const [camera, setCamera] = useState<Camera | null>(null);
  const [failure, setFailure] = useState<unknown>(null);
  const finish = useEffectEvent((text: string) => page.close(text));

  useEffect(() => {
    if (!video.current) return;
    const leaving = new AbortController();
    scanForCode(video.current, leaving.signal, setCamera).then(finish, (reason) => {
      if (!leaving.signal.aborted) setFailure(reason);
    });
    return () => leaving.abort();
  }, []);

  return (
    <>
      <AppTopBar
        title={title}
        automaticNavigation={false}
        leading={
          <IconButton
            label={pickLocalized('Fermer', 'Close')}
            icon={<IcRoundClose />}
            onPress={() => page.close()}
          />
        }
        icons={camera?.setTorch && <TorchButton setTorch={camera.setTorch} />}
      />
      {failure === null ? (
        <main className={styles.view}>
          <video ref={video} className={styles.picture} playsInline muted />
          <div className={styles.frame} />
          <p className={styles.hint}>
            {pickLocalized(
              "Placez le code QR dans le cadre. Aucune image n'est enregistrée.",
              'Place the QR code inside the frame. No image is stored.',
            )}
          </p>
        </main>
      ) : (
        <CameraUnavailablePanel
          message={
            isCameraRefused(failure)
              ? pickLocalized(
                  "L'accès à la caméra est refusé. Autorisez-le dans les réglages du téléphone, ou saisissez le code à la main.",
                  'Camera access is denied. Allow it in the phone settings, or type the code manually.',
                )
              : pickLocalized(
                  'La caméra est indisponible sur cet appareil. Saisissez le code à la main.',
                  'The camera is unavailable on this device. Type the code manually.',
                )
          }
        />
      )}
    </>
  );
}

function TorchButton({ setTorch }: { setTorch: NonNullable<Camera['setTorch']> }) {
  const pickLocalized = usePickLocalized();
  const [isOn, setOn] = useState(false);
  const toggle = async () => {
    await setTorch(!isOn).then(
      () => setOn(!isOn),
      () => {},
    );
  };
  return (
    <IconButton
      label={pickLocalized('Lampe', 'Torch')}
      icon={<IcRoundFlashlightOn />}
      pressed={isOn}
      onPress={toggle}
    />
  );
}

function CameraUnavailablePanel({ message }: { message: string }) {
  const page = usePage();
  const pickLocalized = usePickLocalized();
  return (
    <main className={styles.unavailable}>
      <IcRoundNoPhotography aria-hidden="true" />
      <p role="alert">{message}</p>
      <TextButton
        label={pickLocalized('Saisir le code à la main', 'Type the code manually')}
        onPress={() => page.close()}
      />
    </main>
  );
}
