import { type CareProfession, isCareProfession } from '../../../../contract/account';

export type ApplicationProfession = CareProfession | 'OTHER';

/** The profession under which the account of a person applies. */
export const applicationProfession = (accountKind: unknown): ApplicationProfession =>
  isCareProfession(accountKind) ? accountKind : 'OTHER';
