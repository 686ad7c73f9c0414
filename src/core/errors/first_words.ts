import type { Wording } from '../text/wording';

/** A file of the application can't be had any more: a newer version has taken its place. */
export class NewVersionError extends Error {
  override readonly name = 'NewVersionError';
}

/** What can be said without the file that holds all sentences. */
export const firstSentences = {
  network: [
    'Connexion impossible. Vérifiez votre réseau puis réessayez.',
    'Unable to connect. Check your network and try again.',
  ],
  accountNotActive: [
    "Votre compte n'est pas actif. Contactez le support Tuvela.",
    'Your account is not active. Please contact Tuvela support.',
  ],
  newVersion: [
    "Tuvela a été mis à jour et doit redémarrer pour ouvrir cette page. Ce que vous avez commencé à remplir serait perdu : revenez d'abord en arrière pour le terminer.",
    'Tuvela has been updated and must restart to open this page. What you have begun to fill in would be lost: go back and finish it first.',
  ],
} satisfies Record<string, Wording>;
