import IcRoundSignalWifiOff from '~icons/ic/round-signal-wifi-off';
import { usePickLocalized } from '../../../core/text/language';
import { useWording, type Wording } from '../../../core/text/wording';
import { TonalButton } from '../../../core/ui/buttons/tonal_button';
import type { CallRoom } from './call_room';
import styles from './room_notice.module.css';

function troubleOf(room: CallRoom): Wording | null {
  if (room.isLineLost) {
    return [
      "Le réseau est coupé. L'appel reprend dès qu'il revient.",
      'The network is lost. The call goes on as soon as it is back.',
    ];
  }
  if (room.isPictureHeldBack) {
    return [
      'Le réseau est faible : votre image attend pour que votre voix passe.',
      'The network is weak: your picture waits so that your voice gets through.',
    ];
  }
  if (!room.isOthersPictureHeldBack) return null;
  return [
    "Le réseau est faible : l'image de l'autre personne attend pour que sa voix passe.",
    "The network is weak: the other person's picture waits so that their voice gets through.",
  ];
}

/** What keeps the two from hearing or seeing each other now. It stands beside the buttons, never over them. */
export function RoomNotice({ room }: { room: CallRoom }) {
  const pickLocalized = usePickLocalized();
  const wording = useWording();
  const trouble = troubleOf(room);
  if (trouble) {
    return (
      <p className={styles.notice} role="alert">
        <IcRoundSignalWifiOff aria-hidden="true" />
        {wording(trouble)}
      </p>
    );
  }
  if (!room.waitsForTouch) return null;
  return (
    <TonalButton label={pickLocalized('Activer le son', 'Turn the sound on')} onPress={room.playSound} />
  );
}
