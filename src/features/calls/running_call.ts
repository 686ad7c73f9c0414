import { createStore } from 'zustand';
import type { CallProgress, CallStatus } from '../../../contract/calls';
import { callAppRpc } from '../../core/backend/backend';
import { postServiceApi } from '../../core/backend/service_api';
import { toAppError } from '../../core/errors/app_error';
import { BackendException } from '../../core/errors/backend_exception';
import { refusalText } from '../../core/errors/refusal';
import { onClosing, onResume } from '../../core/platform/app_lifecycle';
import { setCallImmersive } from '../../core/platform/call_immersive';
import { enterCall } from '../../core/platform/current_call';
import { keepScreenAwake } from '../../core/platform/screen_awake';
import { withTimeLimit } from '../../core/platform/time_limit';
import { endSystemCallUi, fetchActiveSystemCalls, onSystemCallAnswered } from '../../core/push/system_calls';
import type { Wording } from '../../core/text/wording';
import { answeredElsewhere, callFailureText, outcomeText } from './call_texts';
import { currentToken, sendLastWord } from './last_word';
import { OngoingNotice } from './ongoing_notice';
import type { Call, CallOrigin } from './open_call';
import { playBusyTone, setRingbackPlaying, startIncomingRing, stopRinging } from './ringing/call_tones';
import { loadCallClient } from './room/call_client';
import type { Place } from './room/call_room';

const pollEvery = 2_000;
/** On a bad line the next question goes out before this one is given up for good. */
const longestPoll = 10_000;
const longestAnswer = 20_000;
const outcomeShownFor = 3_000;

export interface CallState {
  /** An answer or the way into the room is on its way. */
  isBusy: boolean;
  /** Where the two meet, and the token for it, which is never stored. */
  room: Place | null;
  failure: Wording | null;
  peerName: string | null;
  peerPhotoPath: string | null;
  status: CallStatus | null;
  /** How far the call has got with whoever is called. */
  reach: string;
  calleeName: string | null;
  /** In seconds. */
  elapsed: number;
  /** What has become of the call. */
  outcome: Wording | null;
  /** There is no such call, or it can't go on here: the page says why until the person leaves it. */
  isOver: boolean;
}

/** One call from the opening of its page to its end, whatever lies over the page meanwhile. */
export class RunningCall {
  readonly state = createStore<CallState>(() => ({
    isBusy: false,
    room: null,
    failure: null,
    peerName: null,
    peerPhotoPath: null,
    status: null,
    reach: 'CALLING',
    calleeName: null,
    elapsed: 0,
    outcome: null,
    isOver: false,
  }));
  /** Whoever hasn't placed the call is called, also when a mere link has led here. */
  readonly isIncoming: boolean;
  /** Until the backend has heard how the person has ended the call. */
  farewell: Promise<unknown> = Promise.resolve();

  private readonly notice: OngoingNotice;
  /** Ends the call even after a sign-out. */
  private readonly token = currentToken();
  /** Nothing more is to be told to the backend. */
  private hasEnded = false;
  private hasRung = false;
  private hasAnswered = false;
  /** The backend doesn't let this person into the room; a lost line is tried again. */
  private isRefused = false;
  private isPolling = false;
  /** The browser has put the page away, and may bring it back. */
  private isClosed = false;
  private leave: (() => void) | null = null;
  private leaving: ReturnType<typeof setTimeout> | undefined;
  private letScreenSleep = () => {};

  constructor(
    private readonly call: Call,
    private readonly origin: CallOrigin | null,
    private readonly leavePage: () => void,
  ) {
    this.isIncoming = origin !== 'placed';
    this.notice = new OngoingNotice(call.video);
  }

  /** Runs until the answer is called, when the page goes. */
  start(): () => void {
    // It is large, and comes while the phone rings.
    void loadCallClient().catch(() => {});
    if (!this.isIncoming) void this.joinCall();
    if (this.origin === 'ringing') this.ring();
    if (this.isIncoming) {
      void callAppRpc('call_ringing', { p_call: this.call.id }).catch(() => {});
      void this.answerIfAccepted();
    }
    void this.loadCallDetails();
    void this.pollCallProgress();
    this.letScreenSleep = keepScreenAwake();
    const timer = setInterval(() => this.pollCallProgress(), pollEvery);
    const endings = [
      onResume(() => (this.isClosed ? this.hangUpCall() : this.pollCallProgress())),
      onClosing(() => {
        this.isClosed = true;
        this.endCall();
      }),
      onSystemCallAnswered(() => this.answerIfAccepted()),
      () => clearInterval(timer),
    ];
    return () => {
      for (const end of endings) end();
      clearTimeout(this.leaving);
      this.endCall();
      this.silence();
      void setCallImmersive(false);
      this.leave?.();
    };
  }

  /** Declining leaves in any case; whoever has answered already hangs up. */
  async respondToCall(accept: boolean): Promise<void> {
    if (accept) {
      if (!this.hasEnded && (await this.sendAnswer())) await this.joinCall();
      return;
    }
    if (!this.hasAnswered) this.endCall('refuse');
    this.hangUpCall();
  }

  hangUpCall(): void {
    this.endCall();
    this.silence();
    void endSystemCallUi(this.call.id);
    this.leavePage();
  }

  /** Nobody is left here to talk to: the other phone stops ringing, and the page says why. */
  giveUpCall(isElsewhere = false): void {
    // She goes on with it in another tab, or on another phone.
    if (isElsewhere) {
      this.applyCallOutcome(answeredElsewhere);
      return;
    }
    this.endCall();
    this.silence();
    this.leave?.();
    this.leave = null;
    this.state.setState({ isOver: true });
  }

  /** Whether the backend has taken the answer. */
  private async sendAnswer(): Promise<boolean> {
    stopRinging();
    this.hasAnswered = true;
    this.state.setState({ isBusy: true, failure: null });
    try {
      const sent = callAppRpc('respond_call', { p_call: this.call.id, p_accept: true });
      await withTimeLimit(sent, longestAnswer);
      return true;
    } catch (failure) {
      // Without a refusal the answer may have arrived all the same.
      if (toAppError(failure).kind !== 'network') this.hasAnswered = false;
      this.state.setState({ isBusy: false, failure: callFailureText(failure) });
      return false;
    }
  }

  private async answerIfAccepted(): Promise<void> {
    const { id } = this.call;
    const isAccepted = (calls: { id: string; isAccepted: boolean }[]) =>
      calls.some((call) => call.id === id && call.isAccepted);
    if (this.origin !== 'accepted' && !isAccepted(await fetchActiveSystemCalls().catch(() => []))) return;
    if (this.hasAnswered || this.hasEnded) return;
    await this.respondToCall(true);
    await endSystemCallUi(id);
  }

  private async joinCall(): Promise<void> {
    if (this.hasEnded) return;
    this.state.setState({ isBusy: true, failure: null });
    try {
      const room = await this.askForRoom();
      if (this.hasEnded) return;
      this.state.setState({ room });
      if (this.call.video) void setCallImmersive(true);
      this.notice.showOngoingCallNotification(this.state.getState().peerName);
    } catch (failure) {
      this.isRefused = toAppError(failure).kind !== 'network';
      this.state.setState({ failure: callFailureText(failure) });
      if (this.isRefused && !this.isIncoming) this.giveUpCall();
    } finally {
      this.state.setState({ isBusy: false });
    }
  }

  private async askForRoom(): Promise<Place> {
    const { url, token } = await postServiceApi(`/calls/${this.call.id}/join`);
    if (!url || !token) throw new BackendException(503, 'CALL_PROVIDER_NOT_CONFIGURED');
    return { url, token };
  }

  /** The way back into a room that the call server has closed; a call that is over closes its page instead. */
  async renewPlace(): Promise<Place> {
    await this.pollCallProgress();
    return this.askForRoom();
  }

  private async loadCallDetails(): Promise<void> {
    try {
      const { other_name, other_photo } = await callAppRpc('call_details', { p_call: this.call.id });
      this.state.setState({ peerName: other_name, peerPhotoPath: other_photo });
    } catch {}
  }

  private async pollCallProgress(): Promise<void> {
    if (this.hasEnded || this.isPolling) return;
    this.isPolling = true;
    try {
      const progress = await withTimeLimit(
        callAppRpc('call_progress', { p_call: this.call.id }),
        longestPoll,
      );
      if (!this.hasEnded) this.follow(progress);
    } catch (failure) {
      if (refusalText(failure) === 'CALL_NOT_FOUND') {
        this.hasEnded = true;
        this.silence();
        this.state.setState({ isOver: true, failure: callFailureText(failure) });
      }
    } finally {
      this.isPolling = false;
    }
  }

  private follow({ status, callees, elapsed, end_reason }: CallProgress): void {
    const [first] = callees ?? [];
    const rings = callees?.some(({ reach }) => reach === 'RINGING');
    this.state.setState((before) => ({
      status,
      reach: rings ? 'RINGING' : (first?.reach ?? 'CALLING'),
      calleeName: first?.name ?? null,
      elapsed: elapsed == null ? before.elapsed : Math.trunc(elapsed),
    }));
    setRingbackPlaying(!this.isIncoming && status === 'RINGING');
    if (status === 'RINGING' || status === 'ACCEPTED') {
      const isElsewhere = this.isIncoming && status === 'ACCEPTED' && !this.hasAnswered;
      if (isElsewhere) this.applyCallOutcome(answeredElsewhere);
      else this.goOn(status);
    } else if (status != null) {
      if (status === 'ENDED' && this.state.getState().room) {
        this.hasEnded = true;
        this.hangUpCall();
        return;
      }
      this.applyCallOutcome(outcomeText(status, end_reason));
      if (!this.isIncoming && status !== 'ENDED') playBusyTone();
    }
  }

  /** The backend knows the call, so that its page may lie over the lock. */
  private goOn(status: CallStatus): void {
    this.leave ??= enterCall(this.call.id);
    const { room, isBusy, peerName } = this.state.getState();
    const isIn = !this.isIncoming || (this.hasAnswered && status === 'ACCEPTED');
    if (isIn && !room && !isBusy && !this.isRefused) void this.joinCall();
    if (room) this.notice.showOngoingCallNotification(peerName);
    if (this.isIncoming && status === 'RINGING' && !this.hasAnswered) this.ring();
  }

  private ring(): void {
    if (this.hasRung) return;
    this.hasRung = true;
    startIncomingRing();
  }

  /** Says for a moment what has become of the call, and leaves. */
  private applyCallOutcome(outcome: Wording): void {
    this.hasEnded = true;
    this.silence();
    this.state.setState({ outcome });
    this.leaving = setTimeout(() => this.hangUpCall(), outcomeShownFor);
  }

  /** What says why the call is over may lie there for hours. */
  private silence(): void {
    this.letScreenSleep();
    stopRinging();
    setRingbackPlaying(false);
    this.notice.remove();
  }

  private endCall(word: 'refuse' | 'hang up' = 'hang up'): void {
    if (this.hasEnded) return;
    this.hasEnded = true;
    this.farewell = sendLastWord(this.call.id, word, currentToken() ?? this.token);
  }
}
