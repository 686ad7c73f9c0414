import IcRoundSignalWifiOff from '~icons/ic/round-signal-wifi-off';
import { usePickLocalized } from '../../../core/text/language';
import { TonalButton } from '../../../core/ui/buttons/tonal_button';
import type { CallRoom } from './call_room';
import styles from './room_notice.module.css';

/** What keeps the two from hearing or seeing each other now. It stands beside the buttons, never over them. */
export function RoomNotice({ room }: { room: CallRoom }) {
  const pickLocalized = usePickLocalized();
  const trouble = room.isLineLost
    ? pickLocalized(
        "La ligne est coupée. L'appel reprend dès qu'elle revient.",
        'The line is lost. The call goes on as soon as it is back.',
      )
    : room.isPictureHeldBack &&
      pickLocalized(
        'La ligne est faible : votre image attend pour que votre voix passe.',
        'The line is weak: your picture waits so that your voice gets through.',
      );
  if (trouble) {
    return (
      <p className={styles.notice} role="alert">
        <IcRoundSignalWifiOff aria-hidden="true" />
        {trouble}
      </p>
    );
  }
  if (!room.waitsForTouch) return null;
  return (
    <TonalButton label={pickLocalized('Activer le son', 'Turn the sound on')} onPress={room.playSound} />
  );
}
