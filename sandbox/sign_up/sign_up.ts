import { signUpProcedures } from './procedures';

export const signUp = {
  procedures: [signUpProcedures],
};
