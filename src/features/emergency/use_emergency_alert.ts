import { useEffect, useRef, useState } from 'react';
import { useReadOnce } from '../../core/form/use_read_once';
import { usePage, useWhileOpen } from '../../core/navigation/page_context';
import { isPageOpen, keepOpen } from '../../core/navigation/page_stack';
import { bestCurrentPosition, keepPositionReady } from '../../core/platform/location';
import { isOffline, repeatUntilReachable } from '../../core/platform/network';
import { withTimeLimit } from '../../core/platform/time_limit';
import {
  type EmergencyAlert,
  type EmergencyChoices,
  firstChoices,
  keepAlert,
  leaveAlert,
  mayStillGoOut,
  readKeptAlert,
} from './emergency_alert';
import { rememberEmergencyNumbers } from './emergency_numbers';
import { EmergencyService } from './emergency_service';

const longestWriting = 500;

async function send({ category, clientEventId, forSelf, shareLocation }: EmergencyAlert) {
  // Whoever has no network learns that at once, and not after a search for her position.
  const position = shareLocation && !isOffline() ? await bestCurrentPosition() : null;
  return EmergencyService.triggerEmergency(category, clientEventId, forSelf, position);
}

/** The one call for help of an open page. It outlives a reload, and after a lost answer it is still the same one. */
export function useEmergencyAlert() {
  const page = usePage();
  const kept = useReadOnce(readKeptAlert);
  /** Undefined as long as the page goes on with what it had before a reload. */
  const [own, setOwn] = useState<EmergencyAlert | null>();
  const [chosen, choose] = useState<EmergencyChoices | null>(null);
  const [isSending, setSending] = useState(false);
  useWhileOpen(() => leaveAlert);
  useWhileOpen(() => keepOpen(page));

  const alert = own === undefined && kept?.isPageOpen ? kept : (own ?? null);
  const choices = chosen ?? alert ?? firstChoices;

  const needsPosition = choices.shareLocation && !alert?.result;
  useEffect(() => {
    if (needsPosition) return keepPositionReady();
  }, [needsPosition]);

  const keep = (changed: EmergencyAlert) => keepAlert(changed, isPageOpen(page));
  const follow = (followed: EmergencyAlert) => {
    void keep(followed);
    setOwn(followed);
  };

  /** Whoever needs help again doesn't have to find out that she must leave the page for it. */
  const startAnew = () => {
    leaveAlert();
    choose(null);
    setOwn(null);
  };

  async function submitEmergencyRequest(triedAt = Date.now()): Promise<void> {
    const clientEventId = alert?.clientEventId ?? crypto.randomUUID();
    const tried = { ...choices, clientEventId, triedAt, result: null };
    setSending(true);
    follow(tried);
    try {
      const answered = { ...tried, result: await send(tried), triedAt: Date.now() };
      rememberEmergencyNumbers(answered.result.publicNumbers);
      // What she has read must be there after a reload.
      await withTimeLimit(keep(answered), longestWriting).catch(() => {});
      setOwn(answered);
    } catch {
      // The page says in words of its own that nothing was sent, whatever the reason.
    } finally {
      setSending(false);
    }
  }

  const sendFailed = alert !== null && alert.result === null && !isSending;
  const isGoingOn = sendFailed && mayStillGoOut(alert);
  const goOn = useRef(() => {});
  useEffect(() => {
    goOn.current = () => {
      if (alert && isGoingOn && mayStillGoOut(alert) && !isOffline()) {
        void submitEmergencyRequest(alert.triedAt);
      }
    };
  });
  // Also while the phone is locked, or another page is read above this one.
  useWhileOpen(() => repeatUntilReachable(() => goOn.current()));

  return {
    choices,
    choose: (changes: Partial<EmergencyChoices>) => choose({ ...choices, ...changes }),
    submitEmergencyRequest: () => submitEmergencyRequest(),
    isSending,
    sendFailed,
    /** It is sent again by itself. */
    isGoingOn,
    triggerResult: alert?.result ?? null,
    sentAt: alert?.triedAt ?? 0,
    /** One from an earlier opening of the page, which may still go on. */
    earlier: alert === null ? kept : null,
    follow,
    startAnew,
  };
}
