import { affiliationProcedures } from './procedures';

export const proDossier = {
  procedures: [affiliationProcedures],
};
