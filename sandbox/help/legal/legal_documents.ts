import type { LegalDocumentRow } from '../../../contract/help';
import { privacyPolicy } from './privacy_policy';
import { professionalCharter } from './professional_charter';
import { telemedicineConsent } from './telemedicine_consent';
import { termsOfUse } from './terms_of_use';

/** No lawyer has read them. */
const status = 'DRAFT_PENDING_LEGAL_REVIEW';

export const legalDocuments: LegalDocumentRow[] = [
  { code: 'TERMS_OF_USE', version: 1, status, ...termsOfUse },
  { code: 'TELEMEDICINE_CONSENT', version: 1, status, ...telemedicineConsent },
  { code: 'PROFESSIONAL_CHARTER', version: 1, status, ...professionalCharter },
  { code: 'PRIVACY_POLICY', version: 1, status, ...privacyPolicy },
];
