import { shortestPassword } from '../../../../contract/access/new_password';

/** What a new password has and still lacks. */
export class PasswordRules {
  readonly hasLength: boolean;
  readonly hasLetter: boolean;
  readonly hasDigit: boolean;

  constructor(password: string) {
    this.hasLength = password.length >= shortestPassword;
    this.hasLetter = /[A-Za-zÀ-ÿ]/.test(password);
    this.hasDigit = /[0-9]/.test(password);
  }

  get valid(): boolean {
    return this.hasLength && this.hasLetter && this.hasDigit;
  }
}
