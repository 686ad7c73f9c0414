import {
  type OrganisationApplicationProcedures,
  organisationTypes,
} from '../../../contract/dossier/organisation';
import { isOpenForChanges } from '../../../contract/dossier/verification';
import { shortestNote, shortestText } from '../../../contract/written_texts';
import type { Implementation } from '../../engine/implementation';
import { Refusal } from '../../engine/refusal';
import { areDocumentsComplete, documentRows, receiveDocument } from '../documents/received_documents';
import { wantedOfOrganisation } from '../documents/wanted_documents';
import { missingOfOrganisation } from './missing_fields';
import { isInReview } from './status';

export const organisationApplicationProcedures: Implementation<OrganisationApplicationProcedures> = {
  my_organization_applications(_params, caller, tables, world) {
    const userId = caller.mustBeSignedIn();
    return tables.organisations
      .where(({ ownerUserId }) => ownerUserId === userId)
      .map((organisation) => ({
        org_id: organisation.id,
        type: organisation.type,
        status: organisation.status,
        rejection_reason: organisation.rejectionReason,
        zone_code: organisation.zoneCode,
        legal_name: organisation.legalName,
        address: organisation.address,
        phone: organisation.phone,
        registration_number: organisation.registrationNumber,
        details: organisation.details,
        documents: documentRows(world, organisation.id, wantedOfOrganisation(tables, organisation)),
      }));
  },

  save_organization_application(params, caller, tables, { clock }) {
    const userId = caller.mustBeSignedIn();
    if (params.p_org) caller.mustManage(params.p_org);
    // An account speaks for one organisation, also when the answer to its first save was lost.
    const before =
      tables.organisations.get(params.p_org) ??
      tables.organisations.find(({ ownerUserId }) => ownerUserId === userId);
    if (!before && !tables.legalAcceptances.get(userId)) throw new Refusal('TERMS_NOT_ACCEPTED');
    const saved = {
      zoneCode: params.p_zone_code,
      address: params.p_address,
      phone: params.p_phone,
      details: params.p_details,
    };
    const type = organisationTypes.find((each) => each === params.p_type);
    if (!type) throw new Refusal('INVALID_TYPE');
    const identity = {
      type,
      legalName: params.p_legal_name.trim(),
      registrationNumber: params.p_registration_number,
    };
    if (identity.legalName.length < shortestText) throw new Refusal('INVALID_NAME');
    const organisation = before
      ? // What has been sent for verification stays as it was checked.
        tables.organisations.update(before.id, { ...saved, ...(isOpenForChanges(before.status) && identity) })
      : tables.organisations.insert({
          ...saved,
          ...identity,
          ownerUserId: userId,
          status: 'PENDING',
          rejectionReason: null,
          createdAt: clock.now(),
        });
    return { org_id: organisation.id, missing: missingOfOrganisation(tables, organisation) };
  },

  save_organization_contacts({ p_org, p_contacts }, caller, { organisationContacts }) {
    caller.mustManage(p_org);
    for (const { id } of organisationContacts.where(({ organisationId }) => organisationId === p_org)) {
      organisationContacts.remove(id);
    }
    for (const contact of p_contacts) {
      organisationContacts.insert({
        organisationId: p_org,
        role: contact.role,
        lastName: contact.last_name,
        middleName: contact.middle_name,
        firstName: contact.first_name,
        functionTitle: contact.function_title,
        phone: contact.phone,
        email: contact.email,
      });
    }
    return null;
  },

  submit_facility_license({ p_org_id, ...document }, caller, tables, world) {
    caller.mustManage(p_org_id);
    const organisation = tables.organisations.mustGet(p_org_id);
    receiveDocument(world, p_org_id, wantedOfOrganisation(tables, organisation), document);
    return null;
  },

  sign_organization_application(params, caller, { applicationSignatures }, { clock }) {
    const { p_org: id, p_signatory_name, p_function: functionTitle } = params;
    caller.mustManage(id);
    const signatoryName = p_signatory_name.trim();
    if (signatoryName.length < shortestNote) throw new Refusal('INVALID_SIGNATURE');
    const signature = { signatoryName, functionTitle, signedAt: clock.now() };
    if (applicationSignatures.get(id)) applicationSignatures.update(id, signature);
    else applicationSignatures.insert({ id, ...signature });
    return null;
  },

  submit_organization_application({ p_org: id }, caller, tables, world) {
    caller.mustManage(id);
    const organisation = tables.organisations.mustGet(id);
    if (isInReview(organisation.status)) return { ok: true };
    caller.must(isOpenForChanges(organisation.status));
    const missing = missingOfOrganisation(tables, organisation);
    if (missing.length > 0) return { ok: false, reason: 'FIELDS_MISSING', missing };
    if (!areDocumentsComplete(world, id, wantedOfOrganisation(tables, organisation))) {
      return { ok: false, reason: 'DOCUMENTS_MISSING' };
    }
    if (!tables.applicationSignatures.get(id)) return { ok: false, reason: 'SIGNATURE_REQUIRED' };
    tables.organisations.update(id, { status: 'DOCUMENTS_SUBMITTED', rejectionReason: null });
    return { ok: true };
  },
};
