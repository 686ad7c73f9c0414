import type { FacilityDocumentRow, FacilityDocumentState } from '../../../../contract/facility/documents';
import { callAppRpc } from '../../../core/backend/backend';
import type { PickLocalized } from '../../../core/text/language';
import type { Tone } from '../../../core/text/tone';
import { vocabulary } from '../../../core/text/vocabulary';
import { labelled } from '../../../core/text/wording';
import { facilityRead } from '../console/facility_reads';

export const facilityDocumentsProvider = (facilityId: string) =>
  facilityRead(
    facilityId,
    'documents',
    async () => (await callAppRpc('facility_documents_board', { p_org: facilityId })) ?? [],
  );

const states = vocabulary<FacilityDocumentState>({
  MISSING: ['À fournir', 'To provide', 'red'],
  SUBMITTED: ['En vérification', 'Under review', 'red'],
  UNDER_REVIEW: ['En vérification', 'Under review', 'blue'],
  ACCEPTED: ['Accepté', 'Accepted', 'teal'],
  REJECTED: ['Refusé', 'Rejected', 'red'],
  CORRECTIONS_REQUIRED: ['Corrections demandées', 'Corrections required', 'red'],
  EXPIRED: ['Expiré', 'Expired', 'red'],
  TO_RENEW: ['À renouveler', 'To renew', 'orange'],
});

const facilityDocumentStateLabel = states.label;

/** Whatever isn't known yet needs a look. */
export const facilityDocumentTone = (state: string): Tone => (states.has(state) ? states.tone(state) : 'red');

/** Its managers have to send it, again or for the first time. */
export const isWanted = ({ state }: FacilityDocumentRow): boolean =>
  ['MISSING', 'REJECTED', 'CORRECTIONS_REQUIRED', 'EXPIRED'].includes(state);

/** Where a paper stands, and everything that its managers have to know of it. */
export function documentFacts(pickLocalized: PickLocalized, document: FacilityDocumentRow): string {
  const { expires_on, days_left, review_notes, versions, legal_validation_status } = document;
  const left = days_left == null ? '' : ` (${days_left} j)`;
  return [
    facilityDocumentStateLabel(pickLocalized, document.state),
    expires_on && `${pickLocalized('expire le', 'expires')} ${expires_on}${left}`,
    document.number,
    document.issuing_authority,
    review_notes && labelled(pickLocalized, ['vérificateur', 'reviewer'], review_notes),
    versions > 1 && `${versions} versions`,
    legal_validation_status != null &&
      legal_validation_status !== 'CONFIRMED' &&
      pickLocalized('exigence légale à confirmer', 'legal requirement to be confirmed'),
  ]
    .filter(Boolean)
    .join(' • ');
}
