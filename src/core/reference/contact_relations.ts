import { vocabulary } from '../text/vocabulary';

/** What somebody can be to the person who names her as a contact. */
const relations = vocabulary(
  {
    FATHER: ['Père', 'Father'],
    MOTHER: ['Mère', 'Mother'],
    SPOUSE: ['Conjoint(e)', 'Spouse'],
    CHILD: ['Enfant', 'Child'],
    SIBLING: ['Frère / Sœur', 'Brother / Sister'],
    RELATIVE: ['Autre membre de la famille', 'Other relative'],
    FRIEND: ['Ami(e)', 'Friend'],
    OTHER: ['Autre', 'Other'],
  },
  'OTHER',
);

export const contactRelationOptions = relations.options;
export type ContactRelation = keyof typeof relations.options;
/** A relation that isn't offered counts as another one. */
export const contactRelationOf = (code: string): ContactRelation => (relations.has(code) ? code : 'OTHER');
export const contactRelationLabel = relations.label;
