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
  passwordTooLong: ['72 caractères au plus.', '72 characters at most.'],
  confirmation: ['Les deux mots de passe sont différents', 'The two passwords do not match'],
} as const;

/** The authentication service takes no more, and an accented letter counts twice there. */
const isTooLong = (password: string): boolean => new TextEncoder().encode(password).length > 72;

export const checkNewPassword = ({ password, confirmation }: NewPassword) =>
  ({
    password:
      (!new PasswordRules(password).valid && 'password') || (isTooLong(password) && 'passwordTooLong'),
    confirmation: confirmation !== password && 'confirmation',
  }) as const;
