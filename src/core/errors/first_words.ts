import type { Wording } from '../text/wording';

/** A file of the application can't be had any more: a newer version has taken its place. */
export class NewVersionError extends Error {
  override readonly name = 'NewVersionError';
}

/**
 * Somebody has answered for the backend, which is out of reach: for whoever asks that is a missing network, and so it
 * begins as the browser's own word for one. The clients hand on no more than this text.
 */
export const backendIsAway = 'Failed to fetch: the backend is away';

export const noConnection: Wording = [
  'Connexion impossible. Vérifiez votre réseau puis réessayez.',
  'Unable to connect. Check your network and try again.',
];

export const updateUnderWay: Wording = [
  'Une mise à jour de Tuvela est en cours. Réessayez dans quelques minutes.',
  'An update of Tuvela is under way. Try again in a few minutes.',
];

/** What can be said without the file that holds all sentences. */
export const firstSentences = {
  network: noConnection,
  updateUnderWay,
  accountNotActive: [
    "Votre compte n'est pas actif. Contactez le support Tuvela.",
    'Your account is not active. Please contact Tuvela support.',
  ],
  newVersion: [
    "Tuvela a été mis à jour et doit redémarrer pour ouvrir cette page. Ce que vous avez commencé à remplir serait perdu : revenez d'abord en arrière pour le terminer.",
    'Tuvela has been updated and must restart to open this page. What you have begun to fill in would be lost: go back and finish it first.',
  ],
} satisfies Record<string, Wording>;
