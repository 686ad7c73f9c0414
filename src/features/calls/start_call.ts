import { callAppRpc } from '../../core/backend/backend';
import { toAppError } from '../../core/errors/app_error';
import { showErrorSnack, showMessageSnack } from '../../core/navigation/snack';
import { currentCallId } from '../../core/platform/current_call';
import { currentLanguage } from '../../core/text/language';
import { type Wording, wordingIn } from '../../core/text/wording';
import { openCall, uncoverCall } from './open_call';

export interface StartCallResult {
  available: boolean;
  callId: string | null;
  status: string | null;
  reason: string | null;
  simulated: boolean;
}

async function startCall(conversationId: string, video: boolean): Promise<StartCallResult> {
  const asked = {
    p_conv: conversationId,
    p_type: video ? 'VIDEO' : 'AUDIO',
    p_client_call_id: crypto.randomUUID(),
  } as const;
  const answer = await callAppRpc('start_call', asked).catch((failure) => {
    if (toAppError(failure).kind !== 'network') throw failure;
    // The other phone may ring already: the same call is asked for once more.
    return callAppRpc('start_call', asked);
  });
  return {
    available: answer.available === true,
    callId: answer.call_id,
    status: answer.status,
    reason: answer.reason,
    simulated: answer.simulated === true,
  };
}

const reasons: Readonly<Record<string, Wording>> = {
  CALL_PROVIDER_NOT_CONFIGURED: [
    "Les appels audio et vidéo ne sont pas encore disponibles : aucun service d'appel n'est configuré.",
    'Audio and video calls are not available yet: no calling service is configured.',
  ],
  VIDEO_NOT_ALLOWED_FOR_CONTEXT: [
    "La vidéo n'est pas proposée pour ce type de conversation.",
    'Video is not offered for this type of conversation.',
  ],
  GROUP_CALLS_NOT_YET_AVAILABLE: [
    'Les appels de groupe ne sont pas encore disponibles.',
    'Group calls are not available yet.',
  ],
  CALLS_NOT_ACCEPTED_BY_RECIPIENT: [
    "Cette personne n'accepte pas les appels pour le moment.",
    'This person is not accepting calls right now.',
  ],
};

const otherReason: Wording = [
  "Cette opération n'a pas pu être effectuée. Veuillez réessayer.",
  'This action could not be completed. Please try again.',
];

/** What to say about a call that doesn't open. */
function whyNoCall({ available, status, simulated, reason }: StartCallResult): Wording {
  if (!available) return (Object.hasOwn(reasons, reason ?? '') && reasons[reason ?? '']) || otherReason;
  if (status === 'BUSY') return ['Votre correspondant est occupé.', 'The person is busy.'];
  if (!simulated) return ['Appel en cours…', 'Calling…'];
  return [
    'Appel en cours… (SIMULATION de démonstration, sans son ni image)',
    'Calling… (demonstration SIMULATION, no audio or video)',
  ];
}

/** The same outside the conversation, where it says nothing that the call would be one of a group. */
export const whyNoCallElsewhere: typeof whyNoCall = ({ reason, ...result }) =>
  whyNoCall({ ...result, reason: reason === 'GROUP_CALLS_NOT_YET_AVAILABLE' ? null : reason });

/**
 * Calls the other side of a conversation, and answers what to say when no call opens. Nothing opens for somebody who
 * has left the page meanwhile.
 */
export async function callConversation(
  conversationId: string,
  video: boolean,
  isShown = () => true,
  explain = whyNoCall,
): Promise<Wording | null> {
  const running = currentCallId();
  if (running != null) {
    // One can't talk on two lines; the call that goes on lies below this page.
    uncoverCall(running);
    return null;
  }
  const result = await startCall(conversationId, video);
  const { available, simulated, callId, status } = result;
  if (!isShown()) {
    // Nobody is there any more to talk to whoever answers.
    if (callId) await callAppRpc('end_call', { p_call: callId });
    return null;
  }
  if (!available || simulated || !callId || status === 'BUSY') return explain(result);
  openCall({ id: callId, video }, 'placed');
  return null;
}

/** The same from a page that stays, which is told why nothing opens. */
export async function startCallFromConversation(
  conversationId: string,
  video: boolean,
  isShown: () => boolean,
): Promise<void> {
  try {
    const why = await callConversation(conversationId, video, isShown);
    if (why) showMessageSnack(wordingIn(currentLanguage(), why));
  } catch (failure) {
    if (isShown()) showErrorSnack(failure);
  }
}
