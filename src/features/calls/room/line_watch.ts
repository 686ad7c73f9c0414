import type { Room } from 'livekit-client';

/** In seconds. */
const longestSilence = 4;

interface Arrived {
  /** Also what the two sides of a line send when nobody speaks. */
  anything: number;
  soundAndPicture: number;
}

async function countArrived(room: Room): Promise<Arrived | null> {
  const tracks = [...room.remoteParticipants.values()].flatMap((other) => [
    ...other.trackPublications.values(),
  ]);
  const receivers = tracks.flatMap(({ track }) => track?.receiver ?? []);
  if (receivers.length === 0) return null;
  const arrived = { anything: 0, soundAndPicture: 0 };
  for (const receiver of receivers) {
    for (const report of (await receiver.getStats()).values()) {
      if (report.type === 'inbound-rtp') arrived.soundAndPicture += report.packetsReceived ?? 0;
      if (report.type === 'transport') arrived.anything += report.bytesReceived ?? 0;
      if (report.type === 'candidate-pair') {
        arrived.anything += (report.requestsReceived ?? 0) + (report.responsesReceived ?? 0);
      }
    }
  }
  return arrived;
}

/**
 * Notices within seconds that nothing arrives any more; the client itself says so only after a quarter of a minute. It
 * looks once a second, so that a phone that has slept in between isn't taken for a lost line.
 */
export class LineWatch {
  private last: Arrived | null = null;
  private readonly silentFor: Arrived = { anything: 0, soundAndPicture: 0 };

  constructor(private readonly room: Room) {}

  async look(): Promise<void> {
    const arrived = await countArrived(this.room).catch(() => null);
    for (const what of ['anything', 'soundAndPicture'] as const) {
      const isSilent = arrived !== null && arrived[what] === this.last?.[what];
      this.silentFor[what] = isSilent ? this.silentFor[what] + 1 : 0;
    }
    this.last = arrived;
  }

  /** Nothing comes at all. */
  get isDead(): boolean {
    return this.silentFor.anything >= longestSilence;
  }

  /** Neither sound nor picture comes, which alone may also mean that nobody sends any. */
  get isSilent(): boolean {
    return this.silentFor.soundAndPicture >= longestSilence;
  }
}
