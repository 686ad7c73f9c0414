import type { PickLocalized } from '../text/language';
import type { Tone } from '../text/tone';
import type { IdentityStatus } from './onboarding';

const presentations: Record<IdentityStatus, { french: string; english: string; tone: Tone }> = {
  notSubmitted: { french: 'Non soumis', english: 'Not submitted', tone: 'blue' },
  submitted: { french: 'En vérification', english: 'Under review', tone: 'blue' },
  verified: { french: 'Vérifié', english: 'Verified', tone: 'teal' },
  toConfirm: { french: 'Identité à confirmer', english: 'Identity to be confirmed', tone: 'blue' },
  correctionsRequired: { french: 'Pièces à corriger', english: 'Documents need correcting', tone: 'red' },
  expired: { french: 'Expiré', english: 'Expired', tone: 'red' },
  suspended: { french: 'Suspendu', english: 'Suspended', tone: 'red' },
  rejected: { french: 'Rejeté', english: 'Rejected', tone: 'red' },
};

/** How far the check of somebody's identity has got. */
export function identityStatusLabel(pickLocalized: PickLocalized, status: IdentityStatus): string {
  const { french, english } = presentations[status];
  return pickLocalized(french, english);
}

/** Red when the person has to do something about it. */
export const identityStatusColor = (status: IdentityStatus): Tone => presentations[status].tone;
