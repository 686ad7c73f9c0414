import type { ReactNode } from 'react';
import IcRoundCallEnd from '~icons/ic/round-call-end';
import IcRoundPerson from '~icons/ic/round-person';
import IcRoundVolumeDown from '~icons/ic/round-volume-down';
import IcRoundVolumeUp from '~icons/ic/round-volume-up';
import { type PickLocalized, usePickLocalized } from '../../../core/text/language';
import { useWording } from '../../../core/text/wording';
import { CallControlButton } from './call_control_button';
import { callDuration } from './call_duration';
import { CallPicture } from './call_picture';
import type { CallRoom } from './call_room';
import styles from './full_screen_room.module.css';
import { RemotePictures } from './remote_pictures';
import { RoomNotice } from './room_notice';
import { useRoomControls } from './use_room_controls';

export interface RoomLayoutProps {
  room: CallRoom;
  title?: string;
  avatar?: ReactNode;
  statusLine?: string;
  onLeave: () => void;
  onRetry?: () => void;
}

function statusOf(room: CallRoom, statusLine: string | undefined, pickLocalized: PickLocalized): string {
  const calling = statusLine ?? pickLocalized('Appel en cours…', 'Calling…');
  if (room.connecting) return calling;
  if (room.callStartedAt && room.othersCount === 0) {
    return pickLocalized(
      "L'autre personne n'est plus en ligne. Son réseau est peut-être coupé : attendez un peu.",
      'The other person is no longer there. Their network may be down: wait a moment.',
    );
  }
  if (room.callStartedAt) return callDuration(Date.now() - room.callStartedAt);
  return room.othersCount > 0 ? pickLocalized('Appel audio en cours', 'Audio call in progress') : calling;
}

/** The page of a call: the other one's picture, or her face while there is none. */
export function FullScreenRoom({ room, title, avatar, statusLine, onLeave }: RoomLayoutProps) {
  const pickLocalized = usePickLocalized();
  const wording = useWording();
  const controls = useRoomControls(room);
  const { connectError } = room;
  const pictures = room.connecting || connectError ? [] : room.remoteVideoTracks();
  const mine = controls.cameraOn ? room.devices.localVideoTrack() : null;
  const myPicture = mine && (
    <CallPicture
      track={mine}
      label={pickLocalized('Votre image', 'Your picture')}
      isMirrored={room.devices.frontCamera}
    />
  );
  const hasPicture = pictures.length > 0;
  return (
    <div className={styles.room} data-has-picture={hasPicture}>
      <div className={styles.background}>
        {hasPicture ? <RemotePictures tracks={pictures} /> : <div className={styles.myself}>{myPicture}</div>}
      </div>
      {hasPicture && myPicture && <div className={styles.preview}>{myPicture}</div>}
      <div className={styles.foreground}>
        {!hasPicture &&
          (avatar ?? (
            <span className={styles.face}>
              <IcRoundPerson aria-hidden="true" />
            </span>
          ))}
        {title && <p className={styles.title}>{title}</p>}
        <p className={styles.status}>
          {connectError ? wording(connectError) : statusOf(room, statusLine, pickLocalized)}
        </p>
        {!connectError && <RoomNotice room={room} />}
      </div>
      <div className={styles.controls} data-bottom-bar>
        {!connectError && (
          <>
            {controls.speaker && (
              <CallControlButton
                {...controls.speaker}
                icon={room.devices.speakerOn ? <IcRoundVolumeUp /> : <IcRoundVolumeDown />}
                isActive={room.devices.speakerOn}
              />
            )}
            <CallControlButton {...controls.microphone} isActive={!controls.microphoneOn} />
            {controls.camera && <CallControlButton {...controls.camera} isActive={!controls.cameraOn} />}
            {controls.lens && <CallControlButton {...controls.lens} />}
          </>
        )}
        <CallControlButton
          label={pickLocalized('Raccrocher', 'Hang up')}
          icon={<IcRoundCallEnd />}
          endsCall
          busy={room.isLeaving}
          onPress={onLeave}
        />
      </div>
    </div>
  );
}
