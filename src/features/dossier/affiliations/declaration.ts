import type { PositionParams } from '../../../../contract/dossier/affiliations';
import { refusalSentences } from '../../../core/errors/refusal';
import type { AnswersTo } from '../../../core/form/answers';
import type { Questions } from '../../../core/form/form_item';

/** Whoever tells the other side that somebody works somewhere says in which position. */
export const positionQuestions = [
  { kind: 'text', name: 'service', label: ['Service', 'Department'] },
  { kind: 'text', name: 'position', label: ['Fonction', 'Position'] },
] as const satisfies Questions;

export const positionOf = ({ service, position }: AnswersTo<typeof positionQuestions>): PositionParams => ({
  p_service: service || null,
  p_function: position || null,
});

export const explainDeclaration = refusalSentences({
  PROFESSIONAL_NOT_FOUND: [
    'Aucun professionnel validé avec ce numéro et cette profession.',
    'No approved professional with this number and profession.',
  ],
  AMBIGUOUS_NUMBER: [
    'Plusieurs professionnels ont ce numéro : contactez le support.',
    'Several professionals share this number: contact support.',
  ],
  ALREADY_LINKED: ['Déjà rattaché (ou demande en cours).', 'Already linked (or request pending).'],
  APPLICATION_NOT_STARTED: ["Enregistrez d'abord votre dossier.", 'Save your file first.'],
});
