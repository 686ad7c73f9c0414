/*
 * Supplies scripted sentences for a simulated transcript. nextWords counts what a speaker has
 * already said and returns the sentence at that position, so the caller has to pass all the
 * segments so far.
 */
import type { TranscriptSegment } from './tables';

type Speaker = NonNullable<TranscriptSegment['speaker']>;

/** Nothing here understands speech: whoever is heard says the next of these sentences. */
const doctor = [
  "Bonjour, je vous écoute. Qu'est-ce qui vous amène aujourd'hui ?",
  'Depuis quand ? Avez-vous pris votre température ?',
  "Avez-vous d'autres signes : toux, vomissements, douleurs ?",
  'Prenez-vous un traitement en ce moment ?',
  'Buvez beaucoup, reposez-vous, et prenez du paracétamol toutes les six heures si besoin.',
  'Si la fièvre dure plus de deux jours, faites un test du paludisme et rappelez-moi.',
];
const others = [
  "Bonjour docteur. C'est la fièvre et le mal de tête.",
  'Depuis hier soir. 38,5 ce matin.',
  "Un peu mal au ventre, rien d'autre.",
  'Non, aucun.',
  "D'accord, je vais faire cela.",
  'Merci docteur, au revoir.',
];

export function nextWords(spoken: readonly TranscriptSegment[], speaker: Speaker): TranscriptSegment[] {
  // Events have no speaker and don't count. Patient and representative share one script but are
  // counted apart.
  const said = spoken.filter((segment) => segment.speaker === speaker).length;
  const text = (speaker === 'PRACTITIONER' ? doctor : others)[said];
  // After a speaker's six sentences the script is over, and the empty list adds nothing.
  return text ? [{ kind: 'SPEECH', speaker, text }] : [];
}
