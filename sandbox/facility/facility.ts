import { facilityProcedures } from './facilities';

export const facility = {
  procedures: [facilityProcedures],
};
