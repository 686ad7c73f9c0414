import { createStore, type StoreApi } from 'zustand';
import { currentHolders } from '../../core/account/holders';
import { forNobodyElse } from '../../core/backend/live_token';
import { isPageOnTop, isPageOpen, type OpenPage } from '../../core/navigation/page_stack';
import { showMessageSnack } from '../../core/navigation/snack';
import { rememberEmergencyNumbers } from '../../core/platform/emergency_numbers';
import { bestCurrentPosition } from '../../core/platform/location';
import { isOffline, repeatUntilReachable } from '../../core/platform/network';
import { withTimeLimit } from '../../core/platform/time_limit';
import { pickLocalized } from '../../core/text/language';
import { inboxProvider } from '../connect/inbox/inbox';
import { callOff } from './call_off';
import {
  type EmergencyAlert,
  type EmergencyChoices,
  isForSelf,
  keepAlert,
  keepNews,
  leaveAlert,
  mayStillGoOut,
  noteEndRead,
  nowTried,
  readKeptAlert,
} from './emergency_alert';
import { earlierConversationsIn } from './emergency_conversation';
import { EmergencyService } from './emergency_service';
import { tellPlaceOnceTaken } from './tell_place';

/** In milliseconds. Help doesn't wait any longer for the phone's own storage. */
const longestWriting = 500;

interface AlertSenderState {
  /** Those of this phone that can still matter, the latest first. */
  alerts: readonly EmergencyAlert[];
  /** The one that the page is about; none until she has pressed. */
  shownId: string | null;
  /** What the form shows for an alert that nobody has pressed yet. */
  choices: EmergencyChoices;
  /** A press waits for what the phone has kept: a second tap is no second alert. */
  isPressed: boolean;
  /** What goes out again by itself leaves in sight that nobody has heard of it yet. */
  goingOut: Readonly<Record<string, 'pressed' | 'again' | undefined>>;
  /** Before it goes out, the phone looks for where she is. */
  isLocating: boolean;
}

const isOther =
  (id: string) =>
  ({ clientEventId }: EmergencyAlert): boolean =>
    clientEventId !== id;

const choicesOf = ({ category, forSelf, shareLocation }: EmergencyChoices): EmergencyChoices => ({
  category,
  forSelf,
  shareLocation,
});

const saysTheSame = (one: EmergencyChoices, other: EmergencyChoices): boolean =>
  one.category === other.category && isForSelf(one) === isForSelf(other);

/**
 * The calls for help of one opening of the emergency page. What it shows is always the same alert until it has arrived,
 * whatever she corrects and however often she presses; another victim is another opening.
 */
export class AlertSender {
  readonly state: StoreApi<AlertSenderState>;

  /** Whoever signs in meanwhile would be taken for the one who needs help. */
  private readonly hers = forNobodyElse();
  /** What this page sends until it arrives; an accident has more than one victim. */
  private readonly waiting = new Set<string>();
  /** What she has touched before the phone knew with what the page goes on. */
  private touched: Partial<EmergencyChoices> = {};
  private restoring: Promise<void> = Promise.resolve();

  constructor(
    private readonly first: EmergencyChoices,
    private readonly page: OpenPage,
  ) {
    this.state = createStore(() => ({
      alerts: [],
      shownId: null,
      choices: first,
      isPressed: false,
      goingOut: {},
      isLocating: false,
    }));
  }

  /** Runs until the answer is called, when the page goes. */
  start(): () => void {
    const endings = [
      this.state.subscribe(({ alerts }) => alerts.forEach(tellPlaceOnceTaken)),
      // Also while the phone is locked, or another page is read above this one.
      repeatUntilReachable(() => {
        // The page promises that they go out only as long as that is true.
        this.state.setState({});
        this.sendWaiting();
      }),
      leaveAlert,
    ];
    this.restoring = this.restore();
    return () => {
      for (const end of endings) end();
    };
  }

  /** What the page is about, once she has pressed. */
  shown(): EmergencyAlert | null {
    const { alerts, shownId } = this.state.getState();
    return alerts.find(({ clientEventId }) => clientEventId === shownId) ?? null;
  }

  /** Corrects the alert that has yet to go out: what stands on the page is what arrives. */
  choose(changes: Partial<EmergencyChoices>): void {
    const shown = this.shown();
    // Whoever says next that the child has had an accident doesn't call for herself.
    const isForOther = !isForSelf(shown ?? this.state.getState().choices);
    const all = { ...(isForOther && { forSelf: false }), ...changes };
    this.touched = { ...this.touched, ...all };
    if (shown) this.show({ ...shown, ...all });
    else this.state.setState(({ choices }) => ({ choices: { ...choices, ...all } }));
  }

  async submitEmergencyRequest(): Promise<void> {
    if (this.state.getState().isPressed) return;
    this.state.setState({ isPressed: true });
    // After a reload the page is about to go on with the alert from before.
    await withTimeLimit(this.restoring, longestWriting).catch(() => {});
    this.state.setState({ isPressed: false });
    const alert = this.shown() ?? this.newAlert();
    if (!alert.result) this.press(alert);
  }

  /** Shows one from before; one that hasn't gone out goes out now. */
  follow(alert: EmergencyAlert): void {
    if (alert.result) this.show(alert);
    else this.press(alert);
  }

  /** For one that nobody has answered. */
  takeBack({ clientEventId: id }: EmergencyAlert): void {
    this.waiting.delete(id);
    if (!this.find(id)?.mayHaveArrived) {
      noteEndRead(id);
      this.forget(id);
      showMessageSnack(pickLocalized('Cette alerte ne partira pas.', "This alert won't be sent."));
      return;
    }
    this.noteForGood(id, { isTakenBack: true });
    this.state.setState(({ shownId }) => ({ shownId: shownId === id ? null : shownId }));
    // The answer that is still awaited says whether it has arrived.
    if (!this.state.getState().goingOut[id]) this.callOff(id);
  }

  /** Whoever needs help again doesn't have to find out that she must leave the page for it. */
  startAnew(hasEnded: boolean): void {
    const shown = this.shown();
    leaveAlert();
    // What she has just read to its end she needn't read once more.
    if (shown && hasEnded) this.forget(shown.clientEventId);
    // Mostly nobody came, and it is still about the same.
    this.state.setState({ shownId: null, choices: choicesOf(shown ?? this.first) });
  }

  private async restore(): Promise<void> {
    const kept = await readKeptAlert();
    const known = kept ? [kept, ...(kept.others ?? [])] : [];
    this.state.setState(({ alerts }) => ({
      alerts: [...alerts, ...known.filter(({ clientEventId }) => alerts.every(isOther(clientEventId)))],
    }));
    for (const { clientEventId, isTakenBack } of known) if (isTakenBack) this.callOff(clientEventId);
    if (!kept?.isPageOpen || this.shown()) return;
    this.show({ ...kept, ...this.touched });
    this.waitFor(known);
    this.sendWaiting();
  }

  private newAlert(): EmergencyAlert {
    // Whoever has helped her before isn't the one who will come.
    const inbox = currentHolders().getQueryData(inboxProvider.queryKey)?.data ?? [];
    return {
      ...this.state.getState().choices,
      clientEventId: crypto.randomUUID(),
      triedAt: 0,
      position: null,
      result: null,
      earlierConversations: earlierConversationsIn(inbox),
    };
  }

  private press(pressed: EmergencyAlert): void {
    const { clientEventId: id } = pressed;
    this.show({ ...pressed, triedAt: nowTried(id) });
    this.waitFor(this.state.getState().alerts);
    void this.send(id, 'pressed');
    this.sendWaiting();
  }

  private show(shown: EmergencyAlert): void {
    const { clientEventId: id } = shown;
    void keepAlert(shown, isPageOpen(this.page));
    this.state.setState(({ alerts }) => ({ shownId: id, alerts: [shown, ...alerts.filter(isOther(id))] }));
  }

  private forget(id: string): void {
    this.state.setState(({ alerts, shownId }) => ({
      alerts: alerts.filter(isOther(id)),
      shownId: shownId === id ? null : shownId,
    }));
  }

  private note(id: string, news: Partial<EmergencyAlert>): void {
    this.state.setState(({ alerts }) => ({
      alerts: alerts.map((each) => (each.clientEventId === id ? { ...each, ...news } : each)),
    }));
  }

  /** Also for when the page is lost. */
  private noteForGood(id: string, news: Partial<EmergencyAlert>): void {
    this.note(id, news);
    void keepNews(id, news);
  }

  private callOff(id: string): void {
    const alert = this.find(id);
    if (!alert) return;
    const end = (result: EmergencyAlert['result']) => {
      if (result) this.note(id, { result, isTakenBack: false });
      else this.forget(id);
    };
    callOff(alert).then(end, () => {});
  }

  private waitFor(alerts: readonly EmergencyAlert[]): void {
    for (const each of alerts) if (!each.result) this.waiting.add(each.clientEventId);
  }

  private sendWaiting(): void {
    if (isOffline()) return;
    const { alerts } = this.state.getState();
    for (const each of alerts) {
      const { clientEventId: id } = each;
      if (this.waiting.has(id) && (each.result || mayStillGoOut(each))) void this.send(id, 'again');
    }
  }

  private find(id: string): EmergencyAlert | undefined {
    return this.state.getState().alerts.find(({ clientEventId }) => clientEventId === id);
  }

  private async send(id: string, how: 'pressed' | 'again'): Promise<void> {
    if (this.state.getState().goingOut[id]) return;
    const setGoing = (going?: typeof how) =>
      this.state.setState(({ goingOut }) => ({ goingOut: { ...goingOut, [id]: going } }));
    setGoing(how);
    // The page says in words of its own that nothing was sent, whatever the reason.
    const hasArrived = await this.sendAsShown(id).catch(() => false);
    setGoing();
    if (this.find(id)?.isTakenBack) this.callOff(id);
    // She has corrected it while it was on its way.
    if (hasArrived && this.waiting.has(id)) void this.send(id, 'again');
  }

  /** Answers whether the backend has it now. */
  private async sendAsShown(id: string): Promise<boolean> {
    const holders = currentHolders();
    const position = await this.locate(this.find(id));
    const sent = this.find(id);
    // Taken back while the phone looked for her.
    if (!sent || sent.isTakenBack) return false;
    if (!isOffline()) this.noteForGood(id, { mayHaveArrived: true });
    const result = await EmergencyService.triggerEmergency(sent.category, id, isForSelf(sent), position);
    const news = { position, result, triedAt: nowTried(id) };
    rememberEmergencyNumbers(result.publicNumbers);
    // What she is about to read must be there after a reload.
    await withTimeLimit(keepNews(id, news), longestWriting).catch(() => {});
    const now = this.find(id);
    if (!now || saysTheSame(now, sent)) this.waiting.delete(id);
    this.note(id, news);
    if (!sent.result && !now?.isTakenBack && !isPageOnTop(this.page) && currentHolders() === holders) {
      showMessageSnack(
        pickLocalized("Votre alerte d'urgence est partie.", 'Your emergency alert has gone out.'),
      );
    }
    return true;
  }

  private async locate(alert: EmergencyAlert | undefined): Promise<EmergencyAlert['position']> {
    const known = alert?.result ? alert.position : null;
    // Whoever has no network learns that at once, and not after a search for her position.
    if (!alert?.shareLocation || alert.result || isOffline()) return this.hers(Promise.resolve(known));
    this.state.setState({ isLocating: true });
    const position = await this.hers(bestCurrentPosition());
    this.state.setState({ isLocating: false });
    return position;
  }
}
