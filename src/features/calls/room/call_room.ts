import type { RemoteTrack, RemoteVideoTrack, Room } from 'livekit-client';
import { onClosing } from '../../../core/platform/app_lifecycle';
import { keepScreenAwake } from '../../../core/platform/screen_awake';
import { withTimeLimit } from '../../../core/platform/time_limit';
import type { Wording } from '../../../core/text/wording';
import { loadCallClient } from './call_client';
import { CallDevices } from './call_devices';
import { callFailure, joinedElsewhere, lostForGood } from './call_failure';
import { LineWatch } from './line_watch';
import { PictureBudget } from './picture_budget';

type Client = Awaited<ReturnType<typeof loadCallClient>>;

interface Place {
  serverUrl: string;
  accessToken: string;
  audioOnly: boolean;
}

const longestFarewell = 2_000;
/** The client gives up after 15 s, which a weak line needs for the first words of the two sides alone. */
const patience = { websocketTimeout: 45_000, peerConnectionTimeout: 45_000 };

/** One connection to a call's room. It lives outside of the views, since a call goes on while another page covers it. */
export class CallRoom {
  connecting = true;
  connectError: Wording | null = null;
  callStartedAt: number | null = null;
  /** The person has hung up. */
  isLeaving = false;
  readonly devices: CallDevices;

  private client: Client | null = null;
  private room: Room | null = null;
  private isOver = false;
  private line: LineWatch | null = null;
  private readonly picture = new PictureBudget();
  private heard: MediaStreamTrack | null = null;
  private readonly sounds = new Map<RemoteTrack, HTMLMediaElement>();
  private readonly ending: (() => void)[] = [];
  private readonly watchers = new Set<() => void>();
  private changes = 0;

  constructor(
    private readonly place: Place,
    private readonly onMicrophoneChange: (isOn: boolean, microphone: MediaStreamTrack | null) => void,
    /** From here the person can't take part in the call any more. */
    private readonly onGivenUp: () => void,
  ) {
    this.devices = new CallDevices(place.audioOnly, () => this.refreshCallRoomView());
  }

  subscribe = (watcher: () => void): (() => void) => {
    this.watchers.add(watcher);
    return () => this.watchers.delete(watcher);
  };

  version = (): number => this.changes;

  get audioOnly(): boolean {
    return this.place.audioOnly;
  }

  get othersCount(): number {
    return this.room?.remoteParticipants.size ?? 0;
  }

  /** Whoever's line it is. */
  get isLineLost(): boolean {
    if (this.connecting || !this.client || !this.room || !this.line) return false;
    const { ConnectionQuality, ConnectionState } = this.client;
    const others = [...this.room.remoteParticipants.values()];
    const isOtherLost = others.some((other) => other.connectionQuality === ConnectionQuality.Lost);
    return (
      this.room.state === ConnectionState.Reconnecting ||
      this.line.isDead ||
      (isOtherLost && this.line.isSilent)
    );
  }

  /** The line is too weak for one's own picture beside the voice. */
  get isPictureHeldBack(): boolean {
    return this.picture.isHeldBack && !this.devices.cameraOn;
  }

  /** Some browsers play nothing before the first touch of a page. */
  get waitsForTouch(): boolean {
    return this.othersCount > 0 && this.room?.canPlaybackAudio === false;
  }

  remoteVideoTracks(): RemoteVideoTrack[] {
    const others = [...(this.room?.remoteParticipants.values() ?? [])];
    return others
      .flatMap((other) => [...other.videoTrackPublications.values()])
      .flatMap(({ videoTrack, isMuted }) => (videoTrack && !isMuted ? [videoTrack as RemoteVideoTrack] : []));
  }

  async connectCallRoom(): Promise<void> {
    this.ending.push(keepScreenAwake());
    const ticking = setInterval(() => void this.tick(), 1_000);
    this.ending.push(() => clearInterval(ticking));
    try {
      const client = await loadCallClient();
      if (this.isOver) return;
      const room = this.createRoom(client);
      const { serverUrl, accessToken } = this.place;
      const joining = room.connect(serverUrl, accessToken, patience).then(() => {
        // The other one is seen and heard while the phone still asks for this microphone.
        this.connecting = false;
        this.refreshCallRoomView();
      });
      await Promise.all([joining, this.devices.start(room.localParticipant)]);
      await this.devices.chooseFirstSpeaker();
    } catch (failure) {
      this.fail(callFailure(failure));
    }
  }

  playSound = (): void => {
    void this.room?.startAudio().catch(() => {});
  };

  /** Whoever hangs up waits for no network. */
  async leaveCallRoom(): Promise<void> {
    this.isLeaving = true;
    this.refreshCallRoomView();
    await withTimeLimit(this.release(), longestFarewell).catch(() => {});
  }

  /** Ends everything that the room has started. */
  release = async (): Promise<void> => {
    if (this.isOver) return;
    this.isOver = true;
    for (const end of this.ending) end();
    await this.closeRoom();
  };

  private createRoom(client: Client): Room {
    // The sandbox speaks only the older way, which costs the client an attempt.
    const singlePeerConnection = Boolean(import.meta.env.VITE_CALL_URL);
    // By default the client hangs up as soon as the browser asks whether to leave the page, even when she stays.
    const disconnectOnPageLeave = false;
    // Speech at half the weight, and each word sent once: on 100 kbit/s a sixth of it would get lost otherwise.
    const publishDefaults = { audioPreset: client.AudioPresets.speech, red: false };
    const room = new client.Room({ disconnectOnPageLeave, singlePeerConnection, publishDefaults });
    const { DisconnectReason, RoomEvent } = client;
    room.on(RoomEvent.TrackSubscribed, (track) => {
      if (track.kind === 'audio') this.sounds.set(track, track.attach(document.createElement('audio')));
    });
    room.on(RoomEvent.TrackUnsubscribed, (track) => {
      const sound = this.sounds.get(track);
      if (sound) sound.srcObject = null;
      this.sounds.delete(track);
    });
    room.on(RoomEvent.Disconnected, (reason) => {
      const isElsewhere = reason === DisconnectReason.DUPLICATE_IDENTITY;
      if (!this.connecting) this.fail(isElsewhere ? joinedElsewhere : lostForGood);
    });
    for (const event of Object.values(RoomEvent)) room.on(event, this.refreshCallRoomView);
    this.ending.push(onClosing(() => void this.release()));
    this.client = client;
    this.room = room;
    this.line = new LineWatch(room);
    return room;
  }

  private async tick(): Promise<void> {
    if (this.othersCount > 0) this.callStartedAt ??= Date.now();
    await this.line?.look();
    await this.weighPicture();
    if (!this.isOver && this.callStartedAt) this.refreshCallRoomView();
  }

  private async weighPicture(): Promise<void> {
    const report = await this.devices.voiceReport().catch(() => null);
    if (!report || this.devices.isChanging('camera')) return;
    const wasHeldBack = this.picture.isHeldBack;
    this.picture.look(report, this.devices.cameraOn);
    const { isHeldBack } = this.picture;
    if (isHeldBack !== wasHeldBack) void this.devices.turnCamera(() => !isHeldBack);
  }

  /** Lets everybody who watches look again. */
  private refreshCallRoomView = (): void => {
    const { microphone } = this.devices;
    if (microphone !== this.heard) {
      this.heard = microphone;
      this.onMicrophoneChange(microphone !== null, microphone);
    }
    this.changes += 1;
    for (const watcher of this.watchers) watcher();
  };

  private fail(why: Wording): void {
    if (this.isOver || this.connectError) return;
    this.connectError = why;
    this.connecting = false;
    if (why !== joinedElsewhere) this.onGivenUp();
    void this.closeRoom();
    this.refreshCallRoomView();
  }

  private async closeRoom(): Promise<void> {
    this.devices.release();
    this.refreshCallRoomView();
    for (const sound of this.sounds.values()) sound.srcObject = null;
    await this.room?.dispose();
    this.refreshCallRoomView();
  }
}
