import type { Room } from 'livekit-client';

const longestSilence = 4;

/** Everything that has arrived from outside, whether anybody speaks or not. */
async function countArrived(receiver: RTCRtpReceiver): Promise<number> {
  let arrived = 0;
  for (const report of (await receiver.getStats()).values()) {
    if (report.type === 'transport') arrived += report.bytesReceived ?? 0;
    if (report.type === 'candidate-pair') {
      arrived += (report.requestsReceived ?? 0) + (report.responsesReceived ?? 0);
    }
  }
  return arrived;
}

/**
 * Notices within seconds that nothing arrives any more; the client itself says so only after a quarter of a minute.
 * It is asked once a second. A phone that has slept in between isn't taken for a lost line.
 */
export function watchLine(room: Room): () => Promise<boolean> {
  let last = -1;
  let silent = 0;
  return async () => {
    const tracks = [...room.remoteParticipants.values()].flatMap((person) => [
      ...person.trackPublications.values(),
    ]);
    const receiver = tracks.find(({ track }) => track?.receiver)?.track?.receiver;
    if (!receiver) return false;
    const arrived = await countArrived(receiver);
    silent = arrived === last ? silent + 1 : 0;
    last = arrived;
    return silent >= longestSilence;
  };
}
