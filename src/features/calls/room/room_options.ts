import type { ReconnectPolicy, RoomOptions } from 'livekit-client';
import { longestAbsence } from '../../../../contract/calls';
import type { loadCallClient } from './call_client';

export type CallClient = Awaited<ReturnType<typeof loadCallClient>>;

export const betweenTries = 1_000;

/** One that the camera takes, and a weak line carries beside the voice. */
export const pictureSize = { width: 640, height: 360, frameRate: 15 };

/** In bits a second, without what the network adds to each packet. */
const pictureWeight = { face: 90_000, detail: 150_000 };

const reconnectPolicy: ReconnectPolicy = {
  nextRetryDelayInMs({ elapsedMs, retryCount }) {
    if (elapsedMs > longestAbsence) return null;
    return retryCount === 0 ? 0 : betweenTries;
  },
};

/** What a phone sends into a call's room, and how long it tries to stay there: data is paid by the megabyte. */
export const roomOptions = ({ AudioPresets }: CallClient, needsDetail: boolean): RoomOptions => ({
  publishDefaults: {
    // Speech at half the weight, and each word sent once: on 100 kbit/s a sixth of it would get lost otherwise.
    audioPreset: AudioPresets.speech,
    red: false,
    // Of several sizes the call server would ask for all. Where a browser can't write VP9 the client takes VP8.
    simulcast: false,
    videoCodec: 'vp9',
    scalabilityMode: 'L1T1',
    videoEncoding: {
      maxBitrate: needsDetail ? pictureWeight.detail : pictureWeight.face,
      maxFramerate: pictureSize.frameRate,
    },
  },
  // A picture that nobody looks at isn't sent.
  dynacast: true,
  reconnectPolicy,
  // They are sent again in a room that takes the place of this one.
  stopLocalTrackOnUnpublish: false,
  // The sandbox speaks only the older way, which costs the client an attempt.
  singlePeerConnection: Boolean(import.meta.env.VITE_CALL_URL),
  // By default the client hangs up as soon as the browser asks whether to leave the page, even when she stays.
  disconnectOnPageLeave: false,
});
