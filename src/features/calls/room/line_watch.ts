import type { RemoteTrackPublication, Room } from 'livekit-client';

/** In seconds. */
const longestSilence = 4;

/** All that the others send, or could send. */
export const othersTracks = (room: Room): RemoteTrackPublication[] =>
  [...room.remoteParticipants.values()].flatMap((other) => [...other.trackPublications.values()]);

/** Whether it is to arrive here: neither has the other one turned it off, nor this phone. */
export const isSent = ({ isMuted, isEnabled }: RemoteTrackPublication): boolean => !isMuted && isEnabled;

/** What has arrived since the call began. */
interface Arrived {
  /** Also what the two sides of a line send when nobody speaks. */
  anything: number;
  soundAndPicture: number;
  /** Of the voices, in samples, and what the phone has made up in place of what was lost or late. */
  heard: number;
  madeUp: number;
}

/** Nothing as long as no line has been told of. */
async function countArrived(tracks: RemoteTrackPublication[]): Promise<Arrived | null> {
  const arrived = { anything: 0, soundAndPicture: 0, heard: 0, madeUp: 0 };
  let hasLine = false;
  for (const { track } of tracks) {
    for (const report of (await track?.receiver?.getStats())?.values() ?? []) {
      if (report.type === 'inbound-rtp') {
        arrived.soundAndPicture += report.packetsReceived ?? 0;
        arrived.heard += report.totalSamplesReceived ?? 0;
        arrived.madeUp += (report.concealedSamples ?? 0) - (report.silentConcealedSamples ?? 0);
      }
      if (report.type === 'transport') {
        hasLine = true;
        arrived.anything += report.bytesReceived ?? 0;
      }
      if (report.type === 'candidate-pair') {
        arrived.anything += (report.requestsReceived ?? 0) + (report.responsesReceived ?? 0);
      }
    }
  }
  return hasLine ? arrived : null;
}

/**
 * Notices within seconds that nothing arrives any more; the client itself says so only after a quarter of a minute. It
 * looks once a second, so that a phone that has slept in between isn't taken for a lost line.
 */
export class LineWatch {
  /** The share of the others' voices that got lost in the last second; none on a line that is lost altogether. */
  voiceLost = 0;

  private last: Arrived | null = null;
  /** For so many seconds neither side of the line has heard of the other. */
  private deadFor = 0;
  /** For so long no sound or picture has come, although somebody sends one. */
  private silentFor = 0;

  constructor(private readonly room: Room) {}

  async look(): Promise<void> {
    const tracks = othersTracks(this.room);
    const now = await countArrived(tracks).catch(() => null);
    const before = this.last;
    this.last = now;
    const stands = (what: keyof Arrived) => now != null && now[what] === before?.[what];
    this.deadFor = stands('anything') ? this.deadFor + 1 : 0;
    this.silentFor = stands('soundAndPicture') && tracks.some(isSent) ? this.silentFor + 1 : 0;
    const grown = (what: keyof Arrived) => (now?.[what] ?? 0) - (before?.[what] ?? 0);
    this.voiceLost = grown('soundAndPicture') > 0 ? grown('madeUp') / Math.max(grown('heard'), 1) : 0;
  }

  get isLost(): boolean {
    return Math.max(this.deadFor, this.silentFor) >= longestSilence;
  }
}
