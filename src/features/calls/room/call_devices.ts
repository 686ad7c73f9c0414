import type { CreateLocalTracksOptions, LocalParticipant, LocalTrack, LocalVideoTrack } from 'livekit-client';
import { soundRoutes } from '../../../core/platform/sound_route';
import { type Control, tellFailedControl } from './call_failure';
import type { VoiceReport } from './picture_budget';
import { pictureSize } from './room_options';

/**
 * Microphone, camera and loudspeaker of a call. What they do is always read from the client, which knows when the phone
 * has taken them away.
 */
export class CallDevices {
  speakerOn: boolean;
  frontCamera = true;
  /** On phones that let a page choose where the sound comes out. */
  canChooseSpeaker = false;

  private participant: LocalParticipant | null = null;
  /** The client gives up on what it can't announce within 15 s. */
  private signalled: Promise<unknown> = Promise.resolve();
  /** What the call opens by itself; until then a button shows it as it will be. */
  private readonly coming: Set<Control>;
  private readonly opened: LocalTrack[] = [];
  private isReleased = false;
  private isFirstRoom = true;
  private readonly changing = new Set<Control>();
  /** Changes of one device follow each other, however fast the buttons are pressed. */
  private readonly turns = { sound: Promise.resolve(), picture: Promise.resolve() };

  constructor(
    private readonly audioOnly: boolean,
    private readonly refresh: () => void,
  ) {
    this.speakerOn = !audioOnly;
    this.coming = new Set(audioOnly ? ['microphone'] : ['microphone', 'camera']);
  }

  get microphoneOn(): boolean {
    return !this.isReleased && (this.participant?.isMicrophoneEnabled ?? false);
  }

  get cameraOn(): boolean {
    return !this.isReleased && (this.participant?.isCameraEnabled ?? false);
  }

  isComing = (control: Control): boolean => this.coming.has(control);

  isChanging = (control: Control): boolean => this.isComing(control) || this.changing.has(control);

  /** What the room hears; none while the microphone is off. */
  get microphone(): MediaStreamTrack | null {
    const [mine] = this.participant?.audioTrackPublications.values() ?? [];
    return (this.microphoneOn && mine?.track?.mediaStreamTrack) || null;
  }

  localVideoTrack(): LocalVideoTrack | null {
    const mine = [...(this.participant?.videoTrackPublications.values() ?? [])];
    return mine.find(({ videoTrack }) => videoTrack)?.videoTrack ?? null;
  }

  /**
   * Opens them while the room still connects, one after the other as the phone asks for permission, and answers once
   * the microphone sends. The camera neither holds up a call nor ends it.
   */
  start(participant: LocalParticipant, signalled: Promise<unknown>): Promise<void> {
    this.participant = participant;
    this.signalled = signalled;
    return this.inTurn('sound', 'microphone', async () => {
      const microphone = await this.open(participant, { audio: true });
      if (!this.audioOnly) void this.turnCamera(() => true);
      await this.signalled;
      await participant.publishTrack(microphone).catch((failure) => {
        if (this.isFirstRoom) throw failure;
      });
    });
  }

  /** A room that takes the place of another one has to be told of them; what is muted stays so. */
  async sendAgain(): Promise<void> {
    const { participant } = this;
    this.isFirstRoom = false;
    for (const track of this.opened) {
      await participant?.publishTrack(track);
      // The client counts as sent what was on its way when the former room closed.
      if (await isLeadingNowhere(track)) {
        await participant?.unpublishTrack(track, false);
        await participant?.publishTrack(track);
      }
    }
  }

  /** From a headset the sound never moves by itself to where everybody hears it. */
  async chooseFirstSpeaker(): Promise<void> {
    const { loudspeaker, earpiece, headset } = await soundRoutes();
    this.canChooseSpeaker = loudspeaker != null && (earpiece ?? headset) != null;
    if (headset) this.speakerOn = false;
    else await this.applyCallSpeaker(this.speakerOn);
    this.refresh();
  }

  toggleCallMicrophone = (): Promise<void> =>
    this.attempt('sound', 'microphone', async () => {
      await this.participant?.setMicrophoneEnabled(!this.microphoneOn);
    });

  toggleCallCamera = (): Promise<void> => this.turnCamera(() => !this.cameraOn);

  turnCamera = (isWanted: () => boolean): Promise<void> =>
    this.attempt('picture', 'camera', async () => {
      const { participant } = this;
      const isOn = isWanted();
      if (!participant) return;
      if (!isOn || this.localVideoTrack()) {
        await participant.setCameraEnabled(isOn);
        return;
      }
      const camera = await this.open(participant, { video: { resolution: pictureSize } });
      await this.signalled;
      await participant.publishTrack(camera).catch((failure) => {
        camera.stop();
        throw failure;
      });
    });

  applyCallSpeaker = (on: boolean): Promise<void> =>
    this.attempt('sound', 'speaker', async () => {
      const { loudspeaker, headset, earpiece } = await soundRoutes();
      const deviceId = on ? loudspeaker : (headset ?? earpiece);
      const microphone = this.microphoneTrack();
      if (!deviceId || !microphone) return;
      const before = microphone.mediaStreamTrack.getSettings().deviceId;
      if (deviceId !== before) {
        await reopen(
          () => microphone.restartTrack({ deviceId: { exact: deviceId } }),
          () => microphone.restartTrack({ deviceId: before }),
        );
      }
      this.speakerOn = on;
    });

  switchCallCamera = (): Promise<void> =>
    this.attempt('picture', 'lens', async () => {
      const camera = this.localVideoTrack();
      if (!camera) return;
      const turnTo = (front: boolean) =>
        camera.restartTrack({ facingMode: front ? 'user' : 'environment', resolution: pictureSize });
      await reopen(
        () => turnTo(!this.frontCamera),
        () => turnTo(this.frontCamera),
      );
      // A phone with one camera opens the same one again.
      this.frontCamera = camera.mediaStreamTrack.getSettings().facingMode !== 'environment';
    });

  /** Nothing before the other side has reported. */
  async voiceReport(): Promise<VoiceReport | null> {
    const reports = await this.microphoneTrack()?.sender?.getStats();
    const report = [...(reports?.values() ?? [])].find(({ type }) => type === 'remote-inbound-rtp');
    return report ? { lost: report.fractionLost ?? 0, delay: report.roundTripTime ?? 0 } : null;
  }

  /** Microphone and camera are off at once, however long leaving the room takes. */
  release(): void {
    this.isReleased = true;
    const published = [...(this.participant?.trackPublications.values() ?? [])];
    for (const track of [...this.opened, ...published.map(({ track }) => track)]) track?.stop();
  }

  private microphoneTrack() {
    const [publication] = this.participant?.audioTrackPublications.values() ?? [];
    return publication?.audioTrack;
  }

  private async open(participant: LocalParticipant, what: CreateLocalTracksOptions): Promise<LocalTrack> {
    const [track] = await participant.createTracks(what);
    if (!track) throw new DOMException('Nothing to open', 'NotFoundError');
    this.opened.push(track);
    if (this.isReleased) track.stop();
    return track;
  }

  private attempt(device: 'sound' | 'picture', control: Control, work: () => Promise<void>): Promise<void> {
    return this.inTurn(device, control, work).catch(() => {
      if (!this.isReleased) tellFailedControl(control);
    });
  }

  private inTurn(device: 'sound' | 'picture', control: Control, work: () => Promise<void>): Promise<void> {
    const turn = this.turns[device].then(async () => {
      // Nothing opens again once the person has hung up.
      if (this.isReleased) return;
      this.changing.add(control);
      this.refresh();
      await work().finally(() => {
        this.coming.delete(control);
        this.changing.delete(control);
        this.refresh();
      });
    });
    this.turns[device] = turn.catch(() => {});
    return turn;
  }
}

/** A connection that was closed refuses every track, also the one that it has. */
const isLeadingNowhere = async ({ sender, mediaStreamTrack }: LocalTrack): Promise<boolean> =>
  sender?.replaceTrack(mediaStreamTrack).then(
    () => false,
    () => true,
  ) ?? false;

/** The client closes a device before it opens the next one: when that fails, the old one has to be opened again. */
async function reopen(next: () => Promise<void>, old: () => Promise<void>): Promise<void> {
  try {
    await next();
  } catch (failure) {
    await old().catch(() => {});
    throw failure;
  }
}
