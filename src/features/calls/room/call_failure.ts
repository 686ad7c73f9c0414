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
  lens: [
    'La deuxième caméra de votre téléphone ne répond pas.',
    "Your phone's second camera doesn't respond.",
  ],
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
    [
      'Une autre application utilise le micro. Fermez-la, puis réessayez.',
      'Another application is using the microphone. Close it, then try again.',
    ],
  ],
]);

const connectionFailed: Wording = [
  "Connexion à l'appel impossible. Vérifiez votre réseau et réessayez.",
  'Could not connect to the call. Check your network and try again.',
];

/** What went wrong with the call. No better network gives back a microphone. */
export const callFailure = (failure: unknown): Wording =>
  microphoneFailures.get(failure instanceof Error ? failure.name : '') ?? connectionFailed;

export const lostForGood: Wording = [
  "Le réseau a été coupé et n'est pas revenu. Vérifiez-le et réessayez.",
  'The network was lost and did not come back. Check it and try again.',
];

export const joinedElsewhere: Wording = [
  'Vous avez rejoint cet appel sur une autre page ou un autre appareil.',
  'You have joined this call on another page or device.',
];
