import type { RequiredDocumentKind } from '../../../../contract/dossier/required_documents';
import type { JsonMap } from '../../../core/backend/json_map';
import type { FormItem } from '../../../core/form/form_item';
import type { Problems } from '../../../core/form/form_map';
import { problemsIn } from '../../../core/form/form_problems';

/** What is asked about a document. The answers are kept below "docs" and the document's code. */
export const documentQuestions = ({
  code,
  label_fr,
  label_en,
}: Pick<RequiredDocumentKind, 'code' | 'label_fr' | 'label_en'>) =>
  ({
    photo: {
      kind: 'photo',
      name: 'path',
      label: [label_fr, label_en],
      tag: code.toLowerCase(),
      required: true,
    },
    number: {
      kind: 'text',
      name: 'number',
      label: ['Numéro de la pièce (facultatif)', 'Document number (optional)'],
    },
    /** Only of a document that expires. */
    expiry: { kind: 'expiry', name: 'expires', label: ["Date d'expiration", 'Expiry date'], required: true },
  }) as const satisfies Record<string, FormItem>;

export function requiredDocumentProblems(values: JsonMap, kinds: readonly RequiredDocumentKind[]): Problems {
  const found = kinds.map((kind) => {
    const { photo, expiry } = documentQuestions(kind);
    return problemsIn(kind.has_expiry ? [photo, expiry] : [photo], values, ['docs', kind.code]);
  });
  return Object.assign({}, ...found);
}
