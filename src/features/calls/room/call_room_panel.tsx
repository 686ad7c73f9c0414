import {
  type ReactNode,
  useEffect,
  useInsertionEffect,
  useLayoutEffect,
  useRef,
  useState,
  useSyncExternalStore,
} from 'react';
import { useWhileOpen } from '../../../core/navigation/page_context';
import { showMessageSnack } from '../../../core/navigation/snack';
import { pickLocalized } from '../../../core/text/language';
import { CallRoom, type Place } from './call_room';
import { FullScreenRoom } from './full_screen_room';
import { RoomCard } from './room_card';

export interface CallRoomPanelProps {
  /** From the answer to joining. This and the next two hold for the life of the panel. */
  serverUrl: string;
  accessToken: string;
  audioOnly: boolean;
  /** What the cameras show is looked at closely, such as spots on a skin. */
  needsDetail?: boolean;
  /**
   * Asks how the call stands and for the way back into it, when the call server has closed the room. Without it that is
   * the end.
   */
  renewPlace?: () => Promise<Place>;
  /** The person has hung up, and the room is left. */
  onHangUp: () => void;
  /** The call can't go on here, or goes on elsewhere; why stands on the panel until she hangs up. */
  onGivenUp?: (isElsewhere: boolean) => void;
  /** Somebody else has come into the room. */
  onMet?: () => void;
  /** Joins anew after the connection has failed. */
  onRetry?: () => void;
  /** Fills the page of a call; otherwise it is a card among others. */
  standalone?: boolean;
  /** The person's name or the kind of call. */
  title?: string;
  avatar?: ReactNode;
  /** Shown as long as nobody else is there. */
  statusLine?: string;
  /**
   * Whether the microphone really sends, and which one, each time that changes; off as well once the room is being
   * left.
   */
  onMicrophoneChange?: (isOn: boolean, microphone: MediaStreamTrack | null) => void;
}

/** One connection to a call's room: the others' pictures, one's own, and the buttons. */
export function CallRoomPanel({
  serverUrl,
  accessToken,
  audioOnly,
  needsDetail = false,
  standalone = false,
  ...host
}: CallRoomPanelProps) {
  const latest = useRef(host);
  useLayoutEffect(() => {
    latest.current = host;
  });
  const [room] = useState(
    () =>
      new CallRoom({ url: serverUrl, token: accessToken }, audioOnly, needsDetail, {
        onMicrophoneChange: (...change) => latest.current.onMicrophoneChange?.(...change),
        onGivenUp: (isElsewhere) => latest.current.onGivenUp?.(isElsewhere),
        onOtherCall() {
          showMessageSnack(pickLocalized("Vous avez quitté l'autre appel.", 'You have left the other call.'));
          void leave();
        },
        renewPlace: host.renewPlace,
      }),
  );
  useSyncExternalStore(room.subscribe, room.version);

  useWhileOpen(() => {
    void room.connectCallRoom();
    return () => void room.release();
  });
  // The call goes on while another page covers this one, and ends with the panel, also below another page. Only this
  // kind of effect keeps to that.
  useInsertionEffect(() => () => queueMicrotask(() => void room.release()), [room]);

  const hasMet = room.callStartedAt != null;
  useEffect(() => {
    if (hasMet) latest.current.onMet?.();
  }, [hasMet]);

  async function leave() {
    if (room.isLeaving) return;
    await room.leaveCallRoom();
    latest.current.onHangUp();
  }
  const Layout = standalone ? FullScreenRoom : RoomCard;
  return (
    <Layout
      room={room}
      title={host.title}
      avatar={host.avatar}
      statusLine={host.statusLine}
      onLeave={leave}
      onRetry={host.onRetry}
    />
  );
}
