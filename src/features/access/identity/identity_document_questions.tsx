import type { JsonMap } from '../../../core/backend/json_map';
import { expiryRange } from '../../../core/form/day_answer';
import type { PhotoCapture, Questions } from '../../../core/form/form_item';
import { textOf } from '../../../core/form/text_answer';
import type { Wording } from '../../../core/text/wording';
import { isDocumentNumber } from './identity_document_types';

/** Under which names a form keeps the answers. */
interface AnswerNames {
  type: string;
  otherLabel: string;
  number: string;
  expires: string;
  front: string;
  back: string;
}

const usualWords = {
  otherLabel: ['Nom de la pièce', 'Name of the document'],
  expires: ["Date d'expiration (si indiquée)", 'Expiry date (if shown)'],
  front: ['Recto de la pièce', 'Front of the document'],
  frontMissing: ['Ajoutez la photo du recto de la pièce.', 'Add the photo of the front of the document.'],
  back: ['Verso de la pièce', 'Back of the document'],
  labelTooShort: ['Écrivez le nom en entier.', 'Write the whole name.'],
  numberTooShort: ['Numéro trop court.', 'Number too short.'],
} satisfies Record<string, Wording>;

const shortestLabel = 3;

interface Asked {
  /** It can wait, but what is begun has to be complete. */
  isOptional?: boolean;
  words?: Record<keyof typeof usualWords, Wording>;
  /** What stands below the fields. */
  notes?: { number: Wording; expires: Wording };
  /** Where the section's title doesn't say it. */
  typeLabel?: Wording;
  /** In years from now. */
  latestExpiry?: number;
  /** For photos without the usual tile. */
  capture?: PhotoCapture;
}

/** The document by which somebody proves who she is: first its type, then what belongs to it. */
export function identityDocumentQuestions<const Names extends AnswerNames>(
  names: Names,
  { isOptional = false, words = usualWords, notes, typeLabel, latestExpiry, capture }: Asked = {},
) {
  const type = {
    kind: 'select',
    name: names.type as Names['type'],
    label: typeLabel ?? ['Type de pièce', 'Document type'],
    isLabelHidden: !typeLabel,
    options: {
      NATIONAL_ID_CARD: ["Carte nationale d'identité", 'National identity card'],
      VOTER_CARD: ["Carte d'électeur", 'Voter card'],
      PASSPORT: ['Passeport', 'Passport'],
      OTHER_OFFICIAL_DOCUMENT: ['Autre pièce officielle', 'Other official document'],
    },
    assumed: 'NATIONAL_ID_CARD',
  } as const;
  const requiredWhen = (values: JsonMap) =>
    !isOptional || [names.front, names.number].some((name) => textOf(values[name]).trim() !== '');
  return [
    type,
    {
      kind: 'text',
      name: names.otherLabel as Names['otherLabel'],
      label: words.otherLabel,
      requiredWhen,
      most: 80,
      check: (label) => (label.length < shortestLabel ? words.labelTooShort : null),
      when: (values) => values[names.type] === 'OTHER_OFFICIAL_DOCUMENT',
    },
    {
      kind: 'capitals',
      name: names.number as Names['number'],
      label: ['Numéro de la pièce', 'Document number'],
      requiredWhen,
      note: notes?.number,
      autoComplete: 'off',
      most: 40,
      check: (number) => (isDocumentNumber(number) ? null : words.numberTooShort),
    },
    {
      kind: 'expiry',
      name: names.expires as Names['expires'],
      label: words.expires,
      note: notes?.expires,
      range: (today) => expiryRange(today, latestExpiry),
    },
    {
      kind: 'photo',
      name: names.front as Names['front'],
      label: words.front,
      tag: 'id',
      requiredWhen,
      missing: words.frontMissing,
      capture,
    },
    { kind: 'photo', name: names.back as Names['back'], label: words.back, tag: 'id', capture },
  ] as const satisfies Questions;
}
