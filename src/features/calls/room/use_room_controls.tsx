import type { ReactNode } from 'react';
import IcRoundCameraswitch from '~icons/ic/round-cameraswitch';
import IcRoundMic from '~icons/ic/round-mic';
import IcRoundMicOff from '~icons/ic/round-mic-off';
import IcRoundVideocam from '~icons/ic/round-videocam';
import IcRoundVideocamOff from '~icons/ic/round-videocam-off';
import { usePickLocalized } from '../../../core/text/language';
import type { Control } from './call_failure';
import type { CallRoom } from './call_room';

export interface RoomControl {
  label: string;
  icon: ReactNode;
  busy: boolean;
  onPress: () => void;
}

/** What can be changed in this call now. Each button says what pressing it does. */
export function useRoomControls({ devices, audioOnly, isAway }: CallRoom) {
  const pickLocalized = usePickLocalized();
  const { speakerOn } = devices;
  const isBusy = (control: Control) => isAway || devices.isChanging(control);
  const microphoneOn = devices.microphoneOn || devices.isComing('microphone');
  const cameraOn = devices.cameraOn || devices.isComing('camera');
  const speaker = {
    label: speakerOn ? pickLocalized('Écouteur', 'Earpiece') : pickLocalized('Haut-parleur', 'Speaker'),
    busy: isBusy('speaker'),
    onPress: () => void devices.applyCallSpeaker(!speakerOn),
  };
  const microphone: RoomControl = {
    label: microphoneOn
      ? pickLocalized('Couper le micro', 'Mute')
      : pickLocalized('Activer le micro', 'Unmute'),
    icon: microphoneOn ? <IcRoundMic /> : <IcRoundMicOff />,
    busy: isBusy('microphone'),
    onPress: () => void devices.toggleCallMicrophone(),
  };
  const camera: RoomControl = {
    label: cameraOn
      ? pickLocalized('Couper la caméra', 'Turn camera off')
      : pickLocalized('Activer la caméra', 'Turn camera on'),
    icon: cameraOn ? <IcRoundVideocam /> : <IcRoundVideocamOff />,
    busy: isBusy('camera'),
    onPress: () => void devices.toggleCallCamera(),
  };
  const lens: RoomControl = {
    label: pickLocalized('Changer de caméra', 'Switch camera'),
    icon: <IcRoundCameraswitch />,
    busy: isBusy('lens'),
    onPress: () => void devices.switchCallCamera(),
  };
  return {
    microphoneOn,
    cameraOn,
    microphone,
    speaker: devices.canChooseSpeaker ? speaker : null,
    camera: audioOnly ? null : camera,
    lens: !audioOnly && cameraOn ? lens : null,
  };
}
