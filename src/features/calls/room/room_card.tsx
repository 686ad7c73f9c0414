import IcRoundCall from '~icons/ic/round-call';
import IcRoundCallEnd from '~icons/ic/round-call-end';
import IcRoundHearing from '~icons/ic/round-hearing';
import IcRoundVolumeUp from '~icons/ic/round-volume-up';
import { usePickLocalized } from '../../../core/text/language';
import { useWording } from '../../../core/text/wording';
import { PrimaryButton } from '../../../core/ui/buttons/primary_button';
import { TonalButton } from '../../../core/ui/buttons/tonal_button';
import { Spinner } from '../../../core/ui/pages/spinner';
import { callDuration } from './call_duration';
import { CallPicture } from './call_picture';
import type { RoomLayoutProps } from './full_screen_room';
import styles from './room_card.module.css';
import { RoomNotice } from './room_notice';
import { useRoomControls } from './use_room_controls';

/** A call among other things of a page. */
export function RoomCard({ room, title, avatar, onLeave, onRetry }: RoomLayoutProps) {
  const pickLocalized = usePickLocalized();
  const wording = useWording();
  const { speaker, lens, microphone, camera, cameraOn } = useRoomControls(room);
  const hangUp = (
    <PrimaryButton
      danger
      busy={room.isLeaving}
      label={pickLocalized('Raccrocher', 'Hang up')}
      icon={<IcRoundCallEnd />}
      onPress={onLeave}
    />
  );
  if (room.connectError) {
    return (
      <div className={styles.card}>
        <p className={styles.failure} role="alert">
          {wording(room.connectError)}
        </p>
        {onRetry && <PrimaryButton label={pickLocalized('Réessayer', 'Try again')} onPress={onRetry} />}
        {hangUp}
      </div>
    );
  }
  if (room.connecting) {
    return (
      <div className={styles.card}>
        <div className={styles.connecting}>
          <Spinner label={pickLocalized("Connexion à l'appel…", 'Connecting to the call…')} />
        </div>
        {hangUp}
      </div>
    );
  }
  const waiting = pickLocalized("En attente de l'autre personne…", 'Waiting for the other person…');
  const going = pickLocalized('Appel audio en cours', 'Audio call in progress');
  const isAlone = room.othersCount === 0;
  const [picture] = room.remoteVideoTracks();
  const mine = cameraOn ? room.devices.localVideoTrack() : null;
  return (
    <div className={styles.card}>
      {room.audioOnly ? (
        <>
          {avatar ?? (
            <span className={styles.face}>
              <IcRoundCall aria-hidden="true" />
            </span>
          )}
          <p>{isAlone ? waiting : (title ?? going)}</p>
          <RoomNotice room={room} />
        </>
      ) : (
        <div className={styles.frame}>
          {picture ? (
            <CallPicture
              track={picture}
              label={pickLocalized("Image de l'autre personne", "The other person's picture")}
              isWhole
            />
          ) : (
            <p>{isAlone ? waiting : going}</p>
          )}
          <div className={styles.notice}>
            <RoomNotice room={room} />
          </div>
          {mine && (
            <div className={styles.preview}>
              <CallPicture
                track={mine}
                label={pickLocalized('Votre image', 'Your picture')}
                isMirrored={room.devices.frontCamera}
              />
            </div>
          )}
        </div>
      )}
      {room.callStartedAt && (
        <p className={styles.duration}>{callDuration(Date.now() - room.callStartedAt)}</p>
      )}
      <div className={styles.controls} data-bottom-bar>
        {speaker && (
          <TonalButton
            {...speaker}
            icon={room.devices.speakerOn ? <IcRoundVolumeUp /> : <IcRoundHearing />}
          />
        )}
        {lens && <TonalButton {...lens} />}
        <TonalButton {...microphone} />
        {camera && <TonalButton {...camera} />}
      </div>
      {hangUp}
    </div>
  );
}
