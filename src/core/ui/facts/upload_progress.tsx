import { usePickLocalized } from '../../text/language';
import { ProgressLine } from './progress_line';

/**
 * How much of a file has been sent, from 0 to 1; nothing stands there while nothing is known. Once the phone has taken
 * in all of it, nobody knows how much is still on its way.
 */
export function UploadProgress({ share }: { share: number | null }) {
  const pickLocalized = usePickLocalized();
  if (share == null) return null;
  if (share === 1) return <ProgressLine label={pickLocalized('Envoi en cours…', 'Sending…')} />;
  const percent = Math.floor(share * 100);
  return (
    <ProgressLine
      label={pickLocalized(`Envoi : ${percent} %`, `Sending: ${percent}%`)}
      value={percent}
      max={100}
    />
  );
}
