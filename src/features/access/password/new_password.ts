import { longestPassword } from '../../../../contract/access/new_password';
import { PasswordRules } from './password_rules';

export interface NewPassword {
  password: string;
  confirmation: string;
}

/** What can be wrong with the two fields. */
export const newPasswordProblems = {
  password: [
    'Le mot de passe ne respecte pas les règles ci-dessous',
    'The password does not meet the rules below',
  ],
  passwordTooLong: [`${longestPassword} caractères au plus.`, `${longestPassword} characters at most.`],
  confirmation: ['Les deux mots de passe sont différents', 'The two passwords do not match'],
} as const;

const isTooLong = (password: string): boolean => new TextEncoder().encode(password).length > longestPassword;

export const checkNewPassword = ({ password, confirmation }: NewPassword) =>
  ({
    password:
      (!new PasswordRules(password).valid && 'password') || (isTooLong(password) && 'passwordTooLong'),
    confirmation: confirmation !== password && 'confirmation',
  }) as const;
