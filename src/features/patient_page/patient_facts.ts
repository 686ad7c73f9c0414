import { fullAge } from '../../../contract/family';
import type { AuthorisedPatient } from '../../core/account/authorised_patients';
import { localNow } from '../../core/state/server_clock';
import type { PickLocalized } from '../../core/text/language';

/** From the calendar year alone: the backend doesn't tell the day. */
export const isChild = ({ birthYear }: Pick<AuthorisedPatient, 'birthYear'>): boolean =>
  birthYear != null && localNow().getFullYear() - birthYear < fullAge;

/** What tells a patient from somebody of the same name. */
export const patientFacts = (
  pickLocalized: PickLocalized,
  { birthYear, provisional }: AuthorisedPatient,
): string =>
  [
    birthYear && pickLocalized(`Né(e) en ${birthYear}`, `Born in ${birthYear}`),
    provisional && pickLocalized('identité non vérifiée', 'unverified identity'),
  ]
    .filter(Boolean)
    .join(' · ');
