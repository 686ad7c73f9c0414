import { Activity, type ReactNode } from 'react';
import IcRoundVisibilityOff from '~icons/ic/round-visibility-off';
import { screenRecordingNotifier } from '../../platform/screen_recording';
import { usePickLocalized } from '../../text/language';
import styles from './screen_recording_guard.module.css';

/** Stands around the whole content of a page that no recording may show. */
export function ScreenRecordingGuard({ children }: { children: ReactNode }) {
  const pickLocalized = usePickLocalized();
  const { isRecording } = screenRecordingNotifier();
  return (
    <>
      <Activity mode={isRecording ? 'hidden' : 'visible'}>{children}</Activity>
      {isRecording && (
        <main className={styles.notice}>
          <IcRoundVisibilityOff />
          <p role="alert">
            {pickLocalized(
              "Contenu masqué pendant l'enregistrement de l'écran. Arrêtez l'enregistrement pour l'afficher.",
              'Content hidden while the screen is being recorded. Stop recording to show it.',
            )}
          </p>
        </main>
      )}
    </>
  );
}
