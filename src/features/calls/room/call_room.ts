import type { RemoteTrack, RemoteTrackPublication, Room } from 'livekit-client';
import { longestAbsence } from '../../../../contract/calls';
import { onClosing } from '../../../core/platform/app_lifecycle';
import { keepScreenAwake } from '../../../core/platform/screen_awake';
import { withTimeLimit } from '../../../core/platform/time_limit';
import type { Wording } from '../../../core/text/wording';
import { loadCallClient } from './call_client';
import { CallDevices } from './call_devices';
import { callFailure, joinedElsewhere, lostForGood } from './call_failure';
import { isSent, LineWatch, othersTracks } from './line_watch';
import { PictureBudget } from './picture_budget';
import { betweenTries, type CallClient, roomOptions } from './room_options';

/** Where a call's room is, and the token that lets this phone in. */
export interface Place {
  url: string;
  token: string;
}

interface CallRoomHost {
  /** Whether the microphone really sends, and which one. */
  onMicrophoneChange: (isOn: boolean, microphone: MediaStreamTrack | null) => void;
  /** The person can't take part in the call any more, or goes on with it elsewhere. */
  onGivenUp: (isElsewhere: boolean) => void;
  /** She has begun to talk with others on this phone, who must neither hear these nor be heard by them. */
  onOtherCall: () => void;
  /** Asks how the call stands, which closes the page of one that is over, and for another place in it. */
  renewPlace?: () => Promise<Place>;
}

/** The room in which this phone's microphone is open. */
let speaksIn: CallRoom | null = null;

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

  private client: CallClient | null = null;
  private room: Room | null = null;
  /** On the way in, for the first time or again. */
  private isJoining = true;
  private tries = 0;
  private isOver = false;
  private line: LineWatch | null = null;
  private readonly picture = new PictureBudget(60);
  /** It costs nobody else anything to look sooner whether the line carries it again. */
  private readonly othersPicture = new PictureBudget(10);
  private heard: MediaStreamTrack | null = null;
  private readonly sounds = new Map<RemoteTrack, HTMLMediaElement>();
  private readonly ending: (() => void)[] = [];
  private readonly watchers = new Set<() => void>();
  private changes = 0;

  constructor(
    private place: Place,
    readonly audioOnly: boolean,
    private readonly needsDetail: boolean,
    private readonly host: CallRoomHost,
  ) {
    this.devices = new CallDevices(audioOnly, () => this.refreshCallRoomView());
  }

  subscribe = (watcher: () => void): (() => void) => {
    this.watchers.add(watcher);
    return () => this.watchers.delete(watcher);
  };

  version = (): number => this.changes;

  get othersCount(): number {
    return this.room?.remoteParticipants.size ?? 0;
  }

  /** She was in the room, and isn't now; there is nothing that a button could change. */
  get isAway(): boolean {
    return this.isJoining && !this.connecting;
  }

  /** Whoever's line it is. */
  get isLineLost(): boolean {
    if (this.connecting || !this.client || !this.room || !this.line) return false;
    return this.isAway || this.room.state === this.client.ConnectionState.Reconnecting || this.line.isLost;
  }

  /** The line is too weak for one's own picture beside the voice. */
  get isPictureHeldBack(): boolean {
    return this.picture.isHeldBack && !this.devices.cameraOn;
  }

  /** It is too weak for the other one's picture beside her voice. */
  get isOthersPictureHeldBack(): boolean {
    return this.othersPicture.isHeldBack && this.othersPictures().some(({ isMuted }) => !isMuted);
  }

  /** Some browsers play nothing before the first touch of a page. */
  get waitsForTouch(): boolean {
    return this.othersCount > 0 && this.room?.canPlaybackAudio === false;
  }

  remoteVideoTracks(): RemoteTrack[] {
    return this.othersPictures().flatMap((picture) => (isSent(picture) && picture.track) || []);
  }

  async connectCallRoom(): Promise<void> {
    speaksIn?.host.onOtherCall();
    speaksIn = this;
    this.ending.push(keepScreenAwake());
    const ticking = setInterval(() => void this.tick(), 1_000);
    this.ending.push(() => clearInterval(ticking));
    try {
      const client = await loadCallClient();
      if (this.isOver) return;
      const room = this.createRoom(client);
      const signalled = new Promise<void>((ready) => room.once(client.RoomEvent.SignalConnected, ready));
      await Promise.all([this.join(room), this.devices.start(room.localParticipant, signalled)]);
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
    await this.closeRoom();
  };

  private get hasEnded(): boolean {
    return this.isOver || this.connectError != null;
  }

  /** Tries for as long as the call goes on without her. */
  private async join(room: Room): Promise<void> {
    const { renewPlace } = this.host;
    const until = Date.now() + longestAbsence;
    this.isJoining = true;
    this.refreshCallRoomView();
    for (;;) {
      this.tries += 1;
      try {
        await room.connect(this.place.url, this.place.token, patience);
        break;
      } catch (failure) {
        if (this.hasEnded || !renewPlace || Date.now() > until) throw failure;
      }
      await new Promise((resolve) => setTimeout(resolve, betweenTries));
      await this.ask(renewPlace);
      if (this.hasEnded) return;
    }
    // The other one is seen and heard while the phone still asks for this microphone.
    this.isJoining = false;
    this.connecting = false;
    this.refreshCallRoomView();
    if (this.tries > 1) await this.devices.sendAgain();
  }

  /** Without an answer the former place may still be hers. */
  private async ask(renewPlace: () => Promise<Place>): Promise<void> {
    this.place = await renewPlace().catch(() => this.place);
  }

  /** The call server has put her out: because the call is over, or for another reason, and then it goes on. */
  private async comeBack(room: Room, renewPlace: () => Promise<Place>): Promise<void> {
    this.isJoining = true;
    this.refreshCallRoomView();
    try {
      await this.ask(renewPlace);
      if (!this.hasEnded) await this.join(room);
    } catch {
      this.fail(lostForGood);
    }
  }

  private createRoom(client: CallClient): Room {
    const room = new client.Room(roomOptions(client, this.needsDetail));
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
      const { renewPlace } = this.host;
      // Two pages that both insisted on the room would put each other out for ever.
      if (reason === DisconnectReason.DUPLICATE_IDENTITY) this.fail(joinedElsewhere);
      if (this.isJoining || this.hasEnded) return;
      // Without a reason the client itself has given up.
      if (reason && renewPlace) void this.comeBack(room, renewPlace);
      else this.fail(lostForGood);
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
    await this.weighPictures();
    if (!this.isOver && this.callStartedAt) this.refreshCallRoomView();
  }

  private async weighPictures(): Promise<void> {
    const mine = await this.devices.voiceReport().catch(() => null);
    if (mine && !this.devices.isChanging('camera') && this.picture.look(mine, this.devices.cameraOn)) {
      void this.devices.turnCamera(() => !this.picture.isHeldBack);
    }
    // Each phone judges what it receives: a report on one's own voice may reach no further than the call server.
    const pictures = this.othersPictures();
    if (this.othersPicture.look({ lost: this.line?.voiceLost ?? 0, delay: 0 }, pictures.some(isSent))) {
      for (const picture of pictures) picture.setEnabled(!this.othersPicture.isHeldBack);
    }
  }

  private othersPictures(): RemoteTrackPublication[] {
    return this.room ? othersTracks(this.room).filter(({ kind }) => kind === 'video') : [];
  }

  /** Lets everybody who watches look again. */
  private refreshCallRoomView = (): void => {
    const { microphone } = this.devices;
    if (microphone !== this.heard) {
      this.heard = microphone;
      this.host.onMicrophoneChange(microphone != null, microphone);
    }
    this.changes += 1;
    for (const watcher of this.watchers) watcher();
  };

  private fail(why: Wording): void {
    if (this.hasEnded) return;
    this.connectError = why;
    this.connecting = false;
    this.host.onGivenUp(why === joinedElsewhere);
    void this.closeRoom();
    this.refreshCallRoomView();
  }

  private async closeRoom(): Promise<void> {
    if (speaksIn === this) speaksIn = null;
    for (const end of this.ending.splice(0)) end();
    this.devices.release();
    this.refreshCallRoomView();
    for (const sound of this.sounds.values()) sound.srcObject = null;
    await this.room?.dispose();
    this.refreshCallRoomView();
  }
}
