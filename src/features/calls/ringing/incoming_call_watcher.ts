import { sessionProvider } from '../../../core/account/session';
import { readBackendClient } from '../../../core/backend/backend';
import { isInSight, onResume } from '../../../core/platform/app_lifecycle';
import { withTimeLimit } from '../../../core/platform/time_limit';
import { callTickProvider } from '../../../core/push/call_tick';
import {
  endSystemCallUi,
  fetchActiveSystemCalls,
  onSystemCallAnswered,
} from '../../../core/push/system_calls';
import { sendLastWord } from '../last_word';
import { openCall } from '../open_call';

const lookEvery = 4_000;
/** On a line that hangs, looks that never end would take the place of all other requests. */
const longestLook = 10_000;
let isLooking = false;

/** The calls that have been opened or declined here; none of them rings a second time. */
const handled = new Set<string>();

/** Opens the call that rings for whoever is signed in. */
async function openRingingCalls(): Promise<void> {
  const { phase, userId } = sessionProvider.getState();
  if (phase !== 'active' || !userId || !isInSight()) return;
  isLooking = true;
  try {
    const { rest } = await readBackendClient();
    const found = rest
      .from('call_participants')
      .select('call_id, calls!inner(status, call_type, created_at)')
      .eq('user_id', userId)
      .eq('role', 'CALLEE')
      .is('response', null)
      .eq('calls.status', 'RINGING')
      .limit(1)
      .abortSignal(AbortSignal.timeout(longestLook))
      .throwOnError();
    const [ringing] = (await withTimeLimit(Promise.resolve(found), longestLook)).data;
    // Somebody may just have answered it in its notification.
    if (ringing) await joinAcceptedCalls();
    if (!ringing || handled.has(ringing.call_id) || sessionProvider.getState().userId !== userId) return;
    handled.add(ringing.call_id);
    void endSystemCallUi(ringing.call_id);
    openCall({ id: ringing.call_id, video: ringing.calls.call_type === 'VIDEO' }, 'ringing');
  } catch {
    // The next look follows soon.
  } finally {
    isLooking = false;
  }
}

/** Goes on with what somebody has answered in the notification of a call. */
async function joinAcceptedCalls(): Promise<void> {
  if (sessionProvider.getState().phase !== 'active') return;
  for (const { id, video, isAccepted } of await fetchActiveSystemCalls().catch(() => [])) {
    handled.add(id);
    if (isAccepted) {
      openCall({ id, video }, 'accepted');
    } else {
      void endSystemCallUi(id);
      void sendLastWord(id, 'refuse');
    }
  }
}

/** Looks for incoming calls as long as the application is open, whatever page or checklist shows. */
export function watchIncomingCalls(): void {
  setInterval(() => isLooking || openRingingCalls(), lookEvery);
  onResume(openRingingCalls);
  callTickProvider.subscribe(openRingingCalls);
  onSystemCallAnswered(joinAcceptedCalls);
  sessionProvider.subscribe(({ phase }, before) => {
    if (phase !== before.phase) void joinAcceptedCalls();
  });
  void joinAcceptedCalls();
  void openRingingCalls();
}
