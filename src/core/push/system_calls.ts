import { closeNotification } from '../platform/shown_notifications';
import { onWorkerMessage } from '../platform/worker_messages';
import { forgetKeptForPage, keepForPage, readKeptForPage } from './kept_for_page';

/** A call that somebody has answered in its notification. */
export interface SystemCall {
  id: string;
  video: boolean;
  /** False when the person has refused it. */
  isAccepted: boolean;
}

const folder = '/answered-call/';
const addressOf = (callId: string) => folder + encodeURIComponent(callId);
/** Nobody waits longer for an answer; a microphone mustn't open for what was accepted long ago. */
const longestKept = 120_000;

/** The tag of the notification with which a call rings. */
export const callTagOf = (callId: string): string => `call-${callId}`;

export const keepAnsweredCall = (call: SystemCall): Promise<void> => keepForPage(addressOf(call.id), call);

/** The calls that were answered in their notification and that `endSystemCallUi` hasn't ended yet. */
export const fetchActiveSystemCalls = (): Promise<SystemCall[]> => readKeptForPage(folder, longestKept);

/** Takes a call's notification off the screen and forgets how it was answered there. It never fails. */
export async function endSystemCallUi(callId: string): Promise<void> {
  await Promise.allSettled([closeNotification(callTagOf(callId)), forgetKeptForPage(addressOf(callId))]);
}

/** The message by which the service worker tells one open page to look again. */
export const callAnswered = 'tuvela.call_answered';

/**
 * Runs when a call is answered in its notification while this page is open; then `fetchActiveSystemCalls` has it. What
 * was answered earlier has to be asked for once at the start. It answers what ends that.
 */
export const onSystemCallAnswered = (run: () => void): (() => void) =>
  onWorkerMessage((message) => {
    if (message === callAnswered) run();
  });
