import type { OrganisationApplicationTables } from '../../contract/dossier/organisation';
import type { Views } from '../engine/implementation';

export const applicationViews: Views<OrganisationApplicationTables> = {
  organization_contacts: (caller, tables) =>
    tables.organisationContacts
      .where(({ organisationId }) => caller.manages(organisationId))
      .map((contact) => ({
        id: contact.id,
        org_id: contact.organisationId,
        role: contact.role,
        last_name: contact.lastName,
        middle_name: contact.middleName,
        first_name: contact.firstName,
        function_title: contact.functionTitle,
        phone: contact.phone,
        email: contact.email,
      })),
};
