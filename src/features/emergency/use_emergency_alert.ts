import { useQuery } from '@tanstack/react-query';
import { useEffect, useRef, useState } from 'react';
import { useReadOnce } from '../../core/form/use_read_once';
import { usePage, useWhileOpen } from '../../core/navigation/page_context';
import { isPageOpen, keepOpen } from '../../core/navigation/page_stack';
import { rememberEmergencyNumbers } from '../../core/platform/emergency_numbers';
import { bestCurrentPosition, keepPositionReady } from '../../core/platform/location';
import { isOffline, repeatUntilReachable } from '../../core/platform/network';
import { withTimeLimit } from '../../core/platform/time_limit';
import { inboxProvider } from '../connect/inbox/inbox';
import {
  type EmergencyAlert,
  type EmergencyChoices,
  isForSelf,
  keepAlert,
  leaveAlert,
  mayStillGoOut,
  readKeptAlert,
} from './emergency_alert';
import { earlierConversationsIn } from './emergency_conversation';
import { EmergencyService } from './emergency_service';
import { tellPlaceOnceTaken } from './tell_place';

const longestWriting = 500;

async function send(tried: EmergencyAlert, setLocating: (is: boolean) => void): Promise<EmergencyAlert> {
  const { category, clientEventId, shareLocation } = tried;
  // Whoever has no network learns that at once, and not after a search for her position.
  const isSought = shareLocation && !isOffline();
  setLocating(isSought);
  const position = isSought ? await bestCurrentPosition() : null;
  setLocating(false);
  const result = await EmergencyService.triggerEmergency(category, clientEventId, isForSelf(tried), position);
  return { ...tried, position, result, triedAt: Date.now() };
}

const isOther = (one: EmergencyAlert) => (other: EmergencyAlert | null) =>
  other?.clientEventId !== one.clientEventId;

/** The one call for help of an open page. It outlives a reload, and after a lost answer it is still the same one. */
export function useEmergencyAlert(first: EmergencyChoices) {
  const page = usePage();
  const kept = useReadOnce(readKeptAlert);
  /** Undefined as long as the page goes on with what it had before a reload. */
  const [own, setOwn] = useState<EmergencyAlert | null>();
  /** Whatever this page has shown, the latest first; an accident has more than one victim. */
  const [raised, setRaised] = useState<readonly EmergencyAlert[]>([]);
  /** Of what has just been read to its end she needn't read once more. */
  const [ended, setEnded] = useState<readonly EmergencyAlert[]>([]);
  const [chosen, choose] = useState<EmergencyChoices | null>(null);
  /** What goes out again by itself leaves in sight that nobody has heard of it yet. */
  const [sending, setSending] = useState<'pressed' | 'again' | null>(null);
  /** Before it goes out, the phone looks for where she is. */
  const [isLocating, setLocating] = useState(false);
  /** What has failed to go out, and is sent again. */
  const unsent = useRef<EmergencyAlert | null>(null);
  useWhileOpen(() => leaveAlert);
  useWhileOpen(() => keepOpen(page));

  const alert = own === undefined && kept?.isPageOpen ? kept : (own ?? null);
  const { category, forSelf, shareLocation } = chosen ?? alert ?? first;
  // Nothing else of an earlier alert, such as that she knows its end, is true of the next one.
  const choices: EmergencyChoices = { category, forSelf, shareLocation };

  const needsPosition = shareLocation && !alert?.result;
  useEffect(() => {
    if (needsPosition) return keepPositionReady();
  }, [needsPosition]);

  const inbox =
    useQuery({ ...inboxProvider, staleTime: 0, enabled: kept !== undefined && !alert }).data?.data ?? [];
  const earlierConversations = alert?.earlierConversations ?? earlierConversationsIn(inbox);

  const all = [...raised, ...(kept ? [kept, ...(kept.others ?? [])] : [])];
  useEffect(() => all.forEach(tellPlaceOnceTaken));

  const keep = (changed: EmergencyAlert) => keepAlert(changed, isPageOpen(page));
  const show = (shown: EmergencyAlert) => {
    setOwn(shown);
    setRaised((before) => [shown, ...before.filter(isOther(shown))]);
  };
  const follow = (followed: EmergencyAlert) => {
    void keep(followed);
    show(followed);
  };

  /** Whoever needs help again doesn't have to find out that she must leave the page for it. */
  const startAnew = (hasEnded: boolean) => {
    leaveAlert();
    if (alert && hasEnded) setEnded((before) => [...before, alert]);
    unsent.current = null;
    // Mostly nobody came, and it is still about the same.
    choose(choices);
    setOwn(null);
  };

  async function trySending(tried: EmergencyAlert, how: 'pressed' | 'again'): Promise<void> {
    unsent.current = null;
    setSending(how);
    follow(tried);
    try {
      const answered = await send(tried, setLocating);
      rememberEmergencyNumbers(answered.result?.publicNumbers ?? []);
      // What she has read must be there after a reload.
      await withTimeLimit(keep(answered), longestWriting).catch(() => {});
      show(answered);
    } catch {
      // The page says in words of its own that nothing was sent, whatever the reason.
      unsent.current = tried;
    } finally {
      setSending(null);
    }
  }

  const submitEmergencyRequest = () => {
    const clientEventId = alert?.clientEventId ?? crypto.randomUUID();
    const own = { clientEventId, earlierConversations, triedAt: Date.now() };
    return trySending({ ...choices, ...own, position: null, result: null }, 'pressed');
  };

  useEffect(() => {
    if (own === undefined && kept?.isPageOpen && !kept.result) unsent.current = kept;
  }, [own, kept]);
  // Also while the phone is locked, or another page is read above this one.
  useWhileOpen(() =>
    repeatUntilReachable(() => {
      const alert = unsent.current;
      if (alert && mayStillGoOut(alert) && !isOffline()) void trySending(alert, 'again');
    }),
  );
  const sendFailed = alert !== null && alert.result === null && sending !== 'pressed';

  return {
    choices,
    choose: (changes: Partial<EmergencyChoices>) => choose({ ...choices, ...changes }),
    submitEmergencyRequest,
    isSending: sending !== null,
    isLocating,
    sendFailed,
    /** It is sent again by itself. */
    isGoingOn: sendFailed && mayStillGoOut(alert),
    shown: alert,
    /** Those from before, which may still go on. */
    others: all.filter((each, place) => [alert, ...ended, ...all.slice(0, place)].every(isOther(each))),
    follow,
    startAnew,
  };
}
