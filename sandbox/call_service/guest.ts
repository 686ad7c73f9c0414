import { randomUUID } from 'node:crypto';
import {
  type AddTrackRequest,
  type DisconnectReason,
  LeaveRequest_Action,
  ParticipantInfo_State,
  SignalResponse,
  type SignalTarget,
  TrackInfo,
  TrackType,
  VideoQuality,
} from '@livekit/protocol';
import type { WebSocket } from 'ws';
import { tracksIn } from './descriptions';
import { Side } from './side';

type Message = NonNullable<NonNullable<ConstructorParameters<typeof SignalResponse>[0]>['message']>;

const newSid = (kind: string): string => `${kind}_${randomUUID().replaceAll('-', '').slice(0, 12)}`;

/** One person's stay in a room. Whoever begins anew is another guest. */
export class Guest {
  readonly sid = newSid('PA');
  /** Sends sound and picture, and always offers. */
  readonly publisher = new Side();
  /** Receives them, and always answers. */
  readonly subscriber = new Side();
  heardAt = performance.now();
  isLost = false;

  private readonly joinedAt = BigInt(Date.now());
  private version = 0;
  /** By the name that her browser gives them. */
  private readonly tracks = new Map<string, TrackInfo>();
  private asked = 0;
  private readonly answers = new Map<number, (description: string) => void>();
  /** What a connection that breaks may not have delivered. Nothing in it does harm when it comes twice. */
  private uncertain: Message[] = [];

  constructor(
    readonly identity: string,
    readonly name: string,
    /** Whether her browser can lead a living connection to somebody else. */
    readonly canMove: boolean,
    private socket: WebSocket,
  ) {}

  get info() {
    return this.infoWith(ParticipantInfo_State.ACTIVE);
  }

  infoWith(state: ParticipantInfo_State) {
    this.version += 1;
    return {
      sid: this.sid,
      identity: this.identity,
      name: this.name,
      state,
      joinedAt: this.joinedAt / 1000n,
      joinedAtMs: this.joinedAt,
      version: this.version,
      permission: { canPublish: true, canSubscribe: true, canPublishData: true },
      tracks: [...this.tracks.values()],
    };
  }

  send(message: Message): void {
    this.uncertain.push(message);
    this.socket.send(new SignalResponse({ message }).toBinary());
  }

  /** A ping says that the line was good until now. */
  pinged(timestamp: bigint): void {
    this.uncertain = [];
    this.send({ case: 'pongResp', value: { lastPingTimestamp: timestamp, timestamp: BigInt(Date.now()) } });
  }

  isOn = (socket: WebSocket): boolean => this.socket === socket;

  resume(socket: WebSocket, serverInfo: object): void {
    const missed = this.uncertain;
    this.uncertain = [];
    this.socket.terminate();
    this.socket = socket;
    this.send({ case: 'reconnect', value: { serverInfo } });
    for (const message of missed) if (message.case !== 'reconnect') this.send(message);
  }

  putOut(reason: DisconnectReason): void {
    this.send({ case: 'leave', value: { reason, action: LeaveRequest_Action.DISCONNECT } });
  }

  /** Asks her receiving side. */
  ask(offer: string): Promise<string> {
    this.asked += 1;
    const id = this.asked;
    this.send({ case: 'offer', value: { type: 'offer', sdp: offer, id } });
    return new Promise((resolve) => this.answers.set(id, resolve));
  }

  answered(id: number, description: string): void {
    this.answers.get(id)?.(description);
    this.answers.delete(id);
  }

  publish({ cid, simulcastCodecs, ...asked }: AddTrackRequest): void {
    const { type, source, name, muted, width, height, stream } = asked;
    const codecs = simulcastCodecs.slice(0, 1).map(({ codec }) => ({ mimeType: `video/${codec}`, cid }));
    const sid = newSid('TR');
    const track = new TrackInfo({ sid, type, source, name, muted, width, height, stream, codecs });
    this.tracks.set(cid, track);
    this.send({ case: 'trackPublished', value: { cid, track } });
  }

  mute(sid: string, isMuted: boolean): void {
    for (const track of this.tracks.values()) if (track.sid === sid) track.muted = isMuted;
  }

  /** In what form she has announced to send pictures, such as "video/vp9". */
  get pictureForm(): string {
    return [...this.tracks.values()].flatMap(({ codecs }) => codecs)[0]?.mimeType ?? '';
  }

  /** A picture that the other one doesn't want rests, so that nobody pays for it. */
  sendPictures(sids: string[], isWanted: boolean): void {
    const qualities = [VideoQuality.LOW, VideoQuality.MEDIUM, VideoQuality.HIGH];
    for (const { sid, codecs } of this.tracks.values()) {
      const [codec] = codecs;
      if (!codec || !sids.includes(sid)) continue;
      const subscribedCodecs = [
        {
          codec: codec.mimeType.replace('video/', ''),
          qualities: qualities.map((quality) => ({ quality, enabled: isWanted })),
        },
      ];
      this.send({ case: 'subscribedQualityUpdate', value: { trackSid: sid, subscribedCodecs } });
    }
  }

  /** Nothing else says that a track has ended. */
  forgetUnsent(offer: string): boolean {
    const ended = tracksIn(offer).filter(({ cid, isSent }) => !isSent && this.tracks.has(cid));
    for (const { cid } of ended) this.tracks.delete(cid);
    return ended.length > 0;
  }

  /** For each track of an offer the name under which the other client expects it. */
  streamsIn(offer: string): (string | null)[] {
    const seen = { audio: 0, video: 0 };
    return tracksIn(offer).map(({ kind, cid }) => {
      const type = kind === 'audio' ? TrackType.AUDIO : TrackType.VIDEO;
      const ofKind = [...this.tracks.values()].filter((track) => track.type === type);
      // Some browsers name a track otherwise here than when they announce it.
      const track = this.tracks.get(cid) ?? ofKind[seen[kind]];
      seen[kind] += 1;
      return track ? `${this.sid}|${track.sid} ${track.sid}` : null;
    });
  }

  trickle(target: SignalTarget, address: object): void {
    this.send({ case: 'trickle', value: { target, candidateInit: JSON.stringify(address) } });
  }
}
