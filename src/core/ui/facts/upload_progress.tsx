import { usePickLocalized } from '../../text/language';
import { ProgressLine } from './progress_line';

/** How much of a file has been sent, from 0 to 1; nothing stands there while nothing is known. */
export function UploadProgress({ share }: { share: number | null }) {
  const pickLocalized = usePickLocalized();
  if (share === null) return null;
  const percent = Math.floor(share * 100);
  return (
    <ProgressLine
      label={pickLocalized(`Envoi : ${percent} %`, `Sending: ${percent}%`)}
      value={percent}
      max={100}
    />
  );
}
