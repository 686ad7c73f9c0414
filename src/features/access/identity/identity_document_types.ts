import { type IdentityDocumentType, identityDocumentTypes } from '../../../../contract/access/identity';
import type { PickLocalized } from '../../../core/text/language';

const types: Record<IdentityDocumentType, readonly [french: string, english: string]> = {
  NATIONAL_ID_CARD: ["Carte nationale d'identité", 'National ID card'],
  VOTER_CARD: ["Carte d'électeur", 'Voter card'],
  PASSPORT: ['Passeport', 'Passport'],
  OTHER_OFFICIAL_DOCUMENT: ['Autre document officiel', 'Other official document'],
};

export const toIdentityDocumentType = (code: string): IdentityDocumentType =>
  identityDocumentTypes.find((type) => type === code) ?? 'NATIONAL_ID_CARD';

export function identityDocumentLabel(pickLocalized: PickLocalized, type: IdentityDocumentType): string {
  const [french, english] = types[type];
  return pickLocalized<string>(french, english);
}

const shortestNumber = 4;

/** Whether the number can be one: blanks, dashes and the like don't count. */
export const isDocumentNumber = (text: string): boolean =>
  (text.match(/[A-Za-z0-9]/g) ?? []).length >= shortestNumber;
