import { showMessageSnack } from '../../../core/navigation/snack';
import { currentLanguage } from '../../../core/text/language';
import { type Wording, wordingIn } from '../../../core/text/wording';

/** What a button of a call changes. */
export type Control = 'speaker' | 'microphone' | 'camera' | 'lens';

const failedControls: Record<Control, Wording> = {
  speaker: ["Le son n'a pas changé de sortie.", 'The sound stays where it was.'],
  microphone: [
    'Le micro ne répond pas. Autorisez-le dans les réglages du navigateur.',
    "The microphone doesn't respond. Allow it in the browser settings.",
  ],
  camera: [
    "La caméra ne répond pas : l'appel continue sans votre image. Autorisez-la dans les réglages du navigateur.",
    "The camera doesn't respond: the call goes on without your picture. Allow it in the browser settings.",
  ],
  lens: ["L'autre caméra ne répond pas.", "The other camera doesn't respond."],
};

export const tellFailedControl = (control: Control): void =>
  showMessageSnack(wordingIn(currentLanguage(), failedControls[control]));

/** Why there is no microphone, by the names that browsers give their refusals. */
const microphoneFailures = new Map<string, Wording>([
  [
    'NotAllowedError',
    [
      "Tuvela n'a pas le droit d'utiliser le micro. Autorisez-le dans les réglages du navigateur, puis rappelez.",
      'Tuvela may not use the microphone. Allow it in the browser settings, then call again.',
    ],
  ],
  ['NotFoundError', ["Aucun micro n'a été trouvé.", 'No microphone was found.']],
  [
    'NotReadableError',
    ['Une autre application utilise le micro.', 'Another application is using the microphone.'],
  ],
]);

/** What went wrong with the call, in words where it is known; the rest is for whoever helps her. */
export const callFailure = (failure: unknown): Wording =>
  microphoneFailures.get(failure instanceof Error ? failure.name : '') ?? String(failure);

/** The client has tried for most of a minute. */
export const lostForGood: Wording = [
  "La ligne a été perdue et n'est pas revenue.",
  'The line was lost and did not come back.',
];

export const joinedElsewhere: Wording = [
  'Vous avez rejoint cet appel sur un autre appareil.',
  'You have joined this call on another device.',
];

const connectionFailed: Wording = [
  "Connexion à l'appel impossible. Vérifiez votre réseau et réessayez.",
  'Could not connect to the call. Check your network and try again.',
];

/** What has happened, and why. No better network gives back a microphone. */
export const failureLines = (why: Wording): [what: Wording, why: Wording | null] =>
  [...microphoneFailures.values()].includes(why) ? [why, null] : [connectionFailed, why];
