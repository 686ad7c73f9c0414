import type { Wording } from '../text/wording';

export const unreadAllergies: Wording = [
  "Les allergies connues n'ont pas pu être lues.",
  'The known allergies could not be read.',
];

/** Where none are found of somebody whom nobody has identified: her record may have been opened when she came. */
export const unknownAllergies: Wording = [
  "Aucune allergie notée, et l'identité n'est pas vérifiée : demandez les allergies.",
  'No allergy recorded, and the identity is unverified: ask about allergies.',
];
