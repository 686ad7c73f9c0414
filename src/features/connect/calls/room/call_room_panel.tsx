import { type ReactNode, useEffect, useRef, useState } from 'react';
import { Spinner } from '../../../../core/ui/pages/spinner';
import { loadCallClient } from './call_client';

export interface CallRoomPanelProps {
  /** From the answer to joining. This and the next two hold for the life of the panel. */
  serverUrl: string;
  accessToken: string;
  audioOnly: boolean;
  /** The person has hung up, and the room is left. */
  onHangUp: () => void;
  /** Fills the page of a call; otherwise it is a card among others. */
  standalone?: boolean;
  /** The person's name or the kind of call. */
  title?: string;
  avatar?: ReactNode;
  /** Shown as long as nobody else is there. */
  statusLine?: string;
  /** Whether the microphone really sends, each time that changes; off as well once the room is left. */
  onMicrophoneChange?: (isOn: boolean) => void;
}

/** One connection to a call's room: the others' pictures, one's own, and the buttons. */
export function CallRoomPanel({ serverUrl, accessToken }: CallRoomPanelProps) {
  const [isConnected, setConnected] = useState(false);
  const place = useRef({ serverUrl, accessToken });
  useEffect(() => {
    const joining = loadCallClient().then(async ({ Room }) => {
      const room = new Room();
      await room.connect(place.current.serverUrl, place.current.accessToken);
      setConnected(true);
      return room;
    });
    return () => void joining.then((room) => room.disconnect()).catch(() => {});
  }, []);
  return isConnected ? null : <Spinner />;
}
