import type { PickLocalized } from '../../../core/text/language';
import type { Tone } from '../../../core/text/tone';

interface Presentation {
  french: string;
  english: string;
  tone: Tone;
}

const draft: Presentation = {
  french: 'Brouillon — à compléter',
  english: 'Draft — to be completed',
  tone: 'grey',
};

const presentations = new Map<string, Presentation>([
  ['PENDING', draft],
  [
    'DOCUMENTS_SUBMITTED',
    { french: 'Envoyé — en attente de vérification', english: 'Sent — awaiting verification', tone: 'blue' },
  ],
  ['UNDER_REVIEW', { french: 'En cours de vérification', english: 'Under review', tone: 'blue' }],
  [
    'CORRECTIONS_REQUIRED',
    { french: 'Corrections demandées', english: 'Corrections requested', tone: 'orange' },
  ],
  ['VERIFIED', { french: 'Validé', english: 'Approved', tone: 'teal' }],
  ['REJECTED', { french: 'Refusé', english: 'Rejected', tone: 'red' }],
  ['SUSPENDED', { french: 'Suspendu', english: 'Suspended', tone: 'red' }],
  ['REVOKED', { french: 'Retiré', english: 'Revoked', tone: 'red' }],
  ['EXPIRED', { french: 'Expiré', english: 'Expired', tone: 'grey' }],
]);

const presentationOf = (status: string | null): Presentation =>
  status === null ? draft : (presentations.get(status) ?? { french: status, english: status, tone: 'grey' });

/** How far the operator's team has got with the application of a professional or an organisation. */
export function verificationStatusLabel(pickLocalized: PickLocalized, status: string | null): string {
  const { french, english } = presentationOf(status);
  return pickLocalized(french, english);
}

export const verificationStatusColor = (status: string | null): Tone => presentationOf(status).tone;

/** Until it has been sent, and when it comes back, the applicant can change what is checked and send it. */
export const isOpenForChanges = (status: string | null): boolean =>
  [null, 'PENDING', 'REJECTED', 'CORRECTIONS_REQUIRED', 'EXPIRED'].includes(status);
