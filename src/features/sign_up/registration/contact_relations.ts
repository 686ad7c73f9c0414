import type { PickLocalized } from '../../../core/text/language';

const other = ['Autre', 'Other'] as const;

const relations = new Map<string, readonly [french: string, english: string]>(
  Object.entries({
    FATHER: ['Père', 'Father'],
    MOTHER: ['Mère', 'Mother'],
    SPOUSE: ['Conjoint(e)', 'Spouse'],
    CHILD: ['Enfant', 'Child'],
    SIBLING: ['Frère / Sœur', 'Brother / Sister'],
    RELATIVE: ['Autre membre de la famille', 'Other relative'],
    FRIEND: ['Ami(e)', 'Friend'],
    OTHER: other,
  }),
);

/** What somebody can be to the person who names her as a contact. */
export const contactRelations = [...relations.keys()];

export const contactRelationLabel = (pickLocalized: PickLocalized, code: string): string =>
  pickLocalized(...(relations.get(code) ?? other));
