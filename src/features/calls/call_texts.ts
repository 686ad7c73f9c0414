import type { CallStatus } from '../../../contract/calls';
import { toAppError } from '../../core/errors/app_error';
import { refusalText } from '../../core/errors/refusal';
import type { Wording } from '../../core/text/wording';

export const callKind = (video: boolean): Wording =>
  video ? ['Appel vidéo', 'Video call'] : ['Appel audio', 'Audio call'];

const ended: Wording = ['Appel terminé', 'Call ended'];
const declined: Wording = ['Appel refusé', 'Call declined'];
const busy: Wording = ['Occupé : la personne est déjà en ligne', 'Busy: the person is already on a call'];
const calling: Wording = ['Appel en cours…', 'Calling…'];

export const answeredElsewhere: Wording = [
  'Appel pris sur un autre appareil',
  'Call answered on another device',
];

/** What has become of a call that is over. */
export function outcomeText(status: CallStatus, endReason: string | null): Wording {
  switch (status) {
    case 'DECLINED':
      return declined;
    case 'BUSY':
      return busy;
    case 'MISSED':
      return endReason === 'CALLER_CANCELLED' ? ended : ['Pas de réponse', 'No answer'];
    case 'FAILED':
      return ["L'appel n'a pas abouti", "The call didn't go through"];
    default:
      return ended;
  }
}

/** So long nobody wonders why nothing rings, in seconds. */
const shortWait = 20;

interface Reached {
  status: CallStatus | null;
  reach: string;
  elapsed: number;
  name: string;
}

/** How far a call has got with the person who is called. */
export function reachText({ status, reach, elapsed, name }: Reached): Wording {
  switch (reach) {
    case 'RINGING':
      return ['Ça sonne…', 'Ringing…'];
    case 'UNREACHABLE':
      return [
        `${name} n'est pas joignable pour le moment (téléphone éteint, sans connexion ou non connecté à Tuvela). L'appel continue d'essayer ; s'il n'aboutit pas, il lui sera signalé comme appel manqué.`,
        `${name} can't be reached right now (phone off, no connection or not signed in to Tuvela). The call keeps trying; if it doesn't get through, it will show as a missed call.`,
      ];
    case 'DECLINED':
      return declined;
    case 'BUSY':
      return busy;
  }
  // Whoever has answered is on her way into the call, however long it rang.
  if (elapsed < shortWait || status === 'ACCEPTED') return calling;
  return [
    `Pas encore de réponse du téléphone de ${name} : il est peut-être éteint ou sans connexion.`,
    `No answer yet from ${name}'s phone: it may be off or without connection.`,
  ];
}

const gone: Wording = ["Cet appel n'est plus disponible.", 'This call is no longer available.'];
const noService: Wording = [
  "Les appels audio et vidéo ne sont pas encore disponibles : aucun service d'appel n'est configuré.",
  'Audio and video calls are not available yet: no calling service is configured.',
];

export const signInToConfirm: Wording = [
  'Pour répondre aux appels, un professionnel doit activer la double vérification (code de sécurité), depuis son profil.',
  'To answer calls, a professional must turn on two-step verification (security code), from their profile.',
];

const failures = new Map<string, Wording>([
  ['CALL_PROVIDER_NOT_CONFIGURED', noService],
  ['BACKEND_NOT_CONFIGURED', noService],
  ['MFA_REQUIRED', signInToConfirm],
  ['CALL_NOT_FOUND', gone],
  ['NOT_CALL_RECIPIENT', gone],
  ['NOT_ALLOWED', gone],
]);

/** Why a call couldn't be joined or answered. */
export function callFailureText(failure: unknown): Wording {
  const code = refusalText(failure);
  return failures.get(code) ?? notStartedText(failure);
}

/** For what has no sentence of its own. */
export function notStartedText(failure: unknown): Wording {
  const code = refusalText(failure);
  const [french, english] =
    toAppError(failure).kind === 'network' ? ['pas de connexion', 'no connection'] : [code, code];
  return [`L'appel n'a pas pu démarrer (${french}).`, `The call could not start (${english}).`];
}
