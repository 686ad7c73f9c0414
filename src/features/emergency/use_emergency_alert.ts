import { useQuery } from '@tanstack/react-query';
import { useEffect, useReducer, useRef, useState } from 'react';
import { currentHolders } from '../../core/account/holders';
import { forNobodyElse } from '../../core/backend/live_token';
import { useReadOnce } from '../../core/form/use_read_once';
import { usePage, useWhileOpen } from '../../core/navigation/page_context';
import { isPageOnTop, isPageOpen, keepOpen } from '../../core/navigation/page_stack';
import { showMessageSnack } from '../../core/navigation/snack';
import { rememberEmergencyNumbers } from '../../core/platform/emergency_numbers';
import { bestCurrentPosition, keepPositionReady } from '../../core/platform/location';
import { isOffline, repeatUntilReachable } from '../../core/platform/network';
import { withTimeLimit } from '../../core/platform/time_limit';
import { pickLocalized } from '../../core/text/language';
import { inboxProvider } from '../connect/inbox/inbox';
import {
  type EmergencyAlert,
  type EmergencyChoices,
  isForSelf,
  type KeptAlert,
  keepAlert,
  keepAnswer,
  leaveAlert,
  mayStillGoOut,
  noteEndRead,
  nowTried,
  readKeptAlert,
} from './emergency_alert';
import { earlierConversationsIn } from './emergency_conversation';
import { EmergencyService } from './emergency_service';
import { tellPlaceOnceTaken } from './tell_place';
import { askWhoNeedsHelp } from './who_needs_help_sheet';

const longestWriting = 500;

async function send(
  tried: EmergencyAlert,
  hers: ReturnType<typeof forNobodyElse>,
  setLocating: (is: boolean) => void,
): Promise<EmergencyAlert> {
  const { category, clientEventId, shareLocation } = tried;
  // Whoever has no network learns that at once, and not after a search for her position.
  const isSought = shareLocation && !isOffline();
  setLocating(isSought);
  const position = await hers(isSought ? bestCurrentPosition() : Promise.resolve(null));
  setLocating(false);
  const result = await EmergencyService.triggerEmergency(category, clientEventId, isForSelf(tried), position);
  return { ...tried, position, result, triedAt: nowTried(clientEventId) };
}

const isOther = (one: EmergencyAlert) => (other: EmergencyAlert | null) =>
  other?.clientEventId !== one.clientEventId;

const listOf = (kept: KeptAlert | null | undefined): readonly EmergencyAlert[] =>
  kept ? [kept, ...(kept.others ?? [])] : [];

/** What is known of each from the first source that has it. */
const eachOnce = (alerts: readonly EmergencyAlert[]): readonly EmergencyAlert[] =>
  alerts.filter((each, place) => alerts.slice(0, place).every(isOther(each)));

/** The calls for help of an open page. They outlive a reload, and after a lost answer they are still the same ones. */
export function useEmergencyAlert(first: EmergencyChoices) {
  const page = usePage();
  /** Whoever signs in meanwhile would be taken for the one who needs help. */
  const [hers] = useState(forNobodyElse);
  /** What has failed to go out, and is sent again; an accident has more than one victim. */
  const unsent = useRef(new Map<string, EmergencyAlert>());
  /** What has gone out from here, perhaps while she was asked whom another press is about. */
  const sent = useRef(new Map<string, EmergencyAlert>());
  const takenBack = useRef(new Set<string>());
  const kept = useReadOnce(async () => {
    const read = await readKeptAlert();
    if (read?.isPageOpen) {
      addUnsent(listOf(read));
      sendUnsent();
    }
    return read;
  });
  /** Undefined as long as the page goes on with what it had before a reload. */
  const [shownId, setShownId] = useState<string | null>();
  /** Whatever this page has sent or shown, the latest first. */
  const [raised, setRaised] = useState<readonly EmergencyAlert[]>([]);
  /** Of what has just been read to its end, or taken back, she needn't read once more. */
  const [ended, setEnded] = useState<readonly EmergencyAlert[]>([]);
  const [start, setStart] = useState(first);
  /** Only what she has touched herself. */
  const [chosen, choose] = useState<Partial<EmergencyChoices>>({});
  /** From the press until it is clear whom it is about: a second tap is no second alert. */
  const [isAsking, setAsking] = useState(false);
  /** What goes out again by itself leaves in sight that nobody has heard of it yet. */
  const [goingOut, setGoingOut] = useState<Readonly<Record<string, 'pressed' | 'again' | null>>>({});
  /** Before it goes out, the phone looks for where she is. */
  const [isLocating, setLocating] = useState(false);
  const [, lookAtClock] = useReducer((looks: number) => looks + 1, 0);
  useWhileOpen(() => leaveAlert);
  useWhileOpen(() => keepOpen(page));

  const all = eachOnce([...raised, ...listOf(kept)]).filter((each) => ended.every(isOther(each)));
  const goesOnWith = kept?.isPageOpen ? kept.clientEventId : null;
  const alert =
    all.find((each) => each.clientEventId === (shownId === undefined ? goesOnWith : shownId)) ?? null;
  const { category, forSelf, shareLocation } = { ...(alert ?? start), ...chosen };
  // Nothing else of an earlier alert, such as that she knows its end, is true of the next one.
  const choices: EmergencyChoices = { category, forSelf, shareLocation };

  const needsPosition = shareLocation && !alert?.result;
  useEffect(() => {
    if (needsPosition) return keepPositionReady();
  }, [needsPosition]);

  const inbox =
    useQuery({ ...inboxProvider, staleTime: 0, enabled: kept !== undefined && !alert }).data?.data ?? [];
  const earlierConversations = alert?.earlierConversations ?? earlierConversationsIn(inbox);

  useEffect(() => all.forEach(tellPlaceOnceTaken));

  const show = (shown: EmergencyAlert) => {
    void keepAlert(shown, isPageOpen(page));
    choose({});
    setShownId(shown.clientEventId);
    setRaised((before) => [shown, ...before.filter(isOther(shown))]);
  };
  const press = (pressed: Omit<EmergencyAlert, 'triedAt' | 'position' | 'result'>) => {
    const known = sent.current.get(pressed.clientEventId);
    if (known) return show(known);
    // Whoever says next that the child has had an accident doesn't call for herself.
    const forSelf = isForSelf(pressed) && pressed.forSelf;
    const tried = {
      ...pressed,
      forSelf,
      triedAt: nowTried(pressed.clientEventId),
      position: null,
      result: null,
    };
    show(tried);
    void trySending(tried, 'pressed');
    sendUnsent();
  };

  /** Whoever needs help again doesn't have to find out that she must leave the page for it. */
  const startAnew = (hasEnded: boolean) => {
    leaveAlert();
    if (alert && hasEnded) setEnded((before) => [...before, alert]);
    // Mostly nobody came, and it is still about the same.
    setStart(choices);
    choose({});
    setShownId(null);
  };

  async function trySending(tried: EmergencyAlert, how: 'pressed' | 'again'): Promise<void> {
    const { clientEventId: id } = tried;
    const holders = currentHolders();
    unsent.current.delete(id);
    setGoingOut((before) => ({ ...before, [id]: how }));
    try {
      const answered = await send(tried, hers, setLocating);
      sent.current.set(id, answered);
      rememberEmergencyNumbers(answered.result?.publicNumbers ?? []);
      // It was on its way already: somebody may come, and only she can say that nobody has to.
      if (takenBack.current.delete(id)) {
        setEnded((before) => before.filter(isOther(answered)));
        return show(answered);
      }
      // What she has read must be there after a reload.
      await withTimeLimit(keepAnswer(answered), longestWriting).catch(() => {});
      setRaised((before) =>
        before.every(isOther(answered))
          ? [...before, answered]
          : before.map((each) => (isOther(answered)(each) ? each : answered)),
      );
      if (!isPageOnTop(page) && currentHolders() === holders) {
        showMessageSnack(
          pickLocalized("Votre alerte d'urgence est partie.", 'Your emergency alert has gone out.'),
        );
      }
    } catch {
      // The page says in words of its own that nothing was sent, whatever the reason.
      if (!sent.current.has(id) && !takenBack.current.has(id)) unsent.current.set(id, tried);
    } finally {
      setGoingOut((before) => ({ ...before, [id]: null }));
    }
  }

  function addUnsent(alerts: readonly EmergencyAlert[]): void {
    for (const each of alerts.filter(mayStillGoOut)) unsent.current.set(each.clientEventId, each);
  }

  function sendUnsent(): void {
    if (isOffline()) return;
    for (const each of [...unsent.current.values()].filter(mayStillGoOut)) void trySending(each, 'again');
  }

  /** The alert that another press is about, null where it is a new one, and undefined where nothing is to be sent. */
  const findSame = async (): Promise<EmergencyAlert | null | undefined> => {
    if (alert?.category === category && isForSelf(alert) === isForSelf(choices)) return alert;
    // She may have pressed in another tab meanwhile.
    const read = await withTimeLimit(readKeptAlert(), longestWriting).catch(() => null);
    // The page is about to go on with it.
    if (kept === undefined && read?.isPageOpen) return undefined;
    const waiting = eachOnce([...all, ...listOf(read)]).filter(mayStillGoOut);
    if (waiting.length === 0) return null;
    // Whatever she answers, they go out: at once where she corrects nothing that could still be sent with them.
    addUnsent(waiting);
    if (chosen.category === undefined && chosen.forSelf === undefined) sendUnsent();
    return askWhoNeedsHelp(waiting);
  };

  const submitEmergencyRequest = async () => {
    setAsking(true);
    const same = await findSame();
    setAsking(false);
    if (same === undefined) return;
    press({ clientEventId: crypto.randomUUID(), earlierConversations, ...choices, ...same, ...chosen });
  };

  // Also while the phone is locked, or another page is read above this one.
  useWhileOpen(() =>
    repeatUntilReachable(() => {
      // The page promises that they go out only as long as that is true.
      if (unsent.current.size > 0) lookAtClock();
      sendUnsent();
    }),
  );
  const sending = alert && goingOut[alert.clientEventId];
  const sendFailed = alert !== null && alert.result === null && sending !== 'pressed';

  return {
    choices,
    choose: (changes: Partial<EmergencyChoices>) => choose({ ...chosen, ...changes }),
    submitEmergencyRequest,
    isSending: isAsking || Boolean(sending),
    isLocating,
    sendFailed,
    /** It is sent again by itself. */
    isGoingOn: sendFailed && mayStillGoOut(alert),
    shown: alert,
    /** Those from before, which may still go on. */
    others: all.filter((each) => isOther(each)(alert)),
    follow(followed: EmergencyAlert) {
      if (followed.result) return show(followed);
      addUnsent(all);
      press(followed);
    },
    /** For one that waits. */
    takeBack(waiting: EmergencyAlert) {
      takenBack.current.add(waiting.clientEventId);
      unsent.current.delete(waiting.clientEventId);
      noteEndRead(waiting.clientEventId);
      setEnded((before) => [...before, waiting]);
    },
    startAnew,
  };
}
