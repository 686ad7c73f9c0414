import {
  type FacilityDocumentProcedures,
  type FacilityDocumentRow,
  type FacilityDocumentState,
  paperNotice,
} from '../../contract/facility/documents';
import { versionsOf } from '../dossier/documents/received_documents';
import { wantedOfOrganisation } from '../dossier/documents/wanted_documents';
import type { ComplianceDocument } from '../dossier/tables';
import type { Clock } from '../engine/clock';
import type { Implementation } from '../engine/implementation';
import type { World } from '../engine/world';

const dayLength = 86_400_000;

export const daysLeft = (clock: Clock, expiresOn: string | null): number | null =>
  expiresOn === null ? null : Math.round((Date.parse(expiresOn) - Date.parse(clock.today())) / dayLength);

function stateOf(clock: Clock, document: Readonly<ComplianceDocument> | undefined): FacilityDocumentState {
  if (!document) return 'MISSING';
  if (document.status !== 'ACCEPTED') return document.status;
  const left = daysLeft(clock, document.expiresOn);
  if (left === null || left > paperNotice) return 'ACCEPTED';
  return left < 0 ? 'EXPIRED' : 'TO_RENEW';
}

/** What its managers have to hand in comes first, and what is in order last. */
const urgency: Partial<Record<FacilityDocumentState, number>> = {
  TO_RENEW: 1,
  SUBMITTED: 2,
  UNDER_REVIEW: 2,
  ACCEPTED: 3,
};
const urgencyOf = ({ state }: FacilityDocumentRow): number => urgency[state] ?? 0;

/** The same papers as in the application, the newest version of each. */
export function documentBoard({ tables, clock }: World, organisationId: string): FacilityDocumentRow[] {
  const organisation = tables.organisations.mustGet(organisationId);
  const rows = wantedOfOrganisation(tables, organisation).map(
    ({ code, label_fr, label_en, authority, has_expiry }): FacilityDocumentRow => {
      const versions = versionsOf(tables, organisationId, code);
      const newest = versions.at(-1);
      return {
        requirement_code: code,
        label_fr,
        label_en,
        mandatory: true,
        has_expiry,
        state: stateOf(clock, newest),
        expires_on: newest?.expiresOn ?? null,
        days_left: daysLeft(clock, newest?.expiresOn ?? null),
        number: newest?.number ?? null,
        issuing_authority: newest?.issuingAuthority ?? authority,
        review_notes: newest?.reason ?? null,
        versions: versions.length,
        legal_validation_status: code === 'ORG_PHYSICAL_ADDRESS' ? 'TO_CONFIRM' : 'CONFIRMED',
      };
    },
  );
  return rows.sort((one, other) => urgencyOf(one) - urgencyOf(other));
}

export const documentProcedures: Implementation<FacilityDocumentProcedures> = {
  facility_documents_board({ p_org }, caller, _tables, world) {
    caller.mustManage(p_org);
    return documentBoard(world, p_org);
  },
};
