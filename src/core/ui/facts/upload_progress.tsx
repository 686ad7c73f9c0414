import { usePickLocalized } from '../../text/language';
import styles from './upload_progress.module.css';

/** How much of a file has been sent, from 0 to 1; nothing stands there while nothing is known. */
export function UploadProgress({ share }: { share: number | null }) {
  const pickLocalized = usePickLocalized();
  if (share === null) return null;
  const percent = Math.floor(share * 100);
  return (
    <label className={styles.progress}>
      <span>{pickLocalized(`Envoi : ${percent} %`, `Sending: ${percent}%`)}</span>
      <progress max={100} value={percent} />
    </label>
  );
}
