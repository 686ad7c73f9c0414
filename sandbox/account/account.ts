import { accountDecisions } from './decisions';
import { personProcedures } from './person';
import { seedPeople } from './seeds';
import { sessionProcedures } from './sessions';

export const account = {
  procedures: [sessionProcedures, personProcedures],
  decisions: [accountDecisions],
  seeds: [seedPeople],
};
