/*
 * Puts the people of one organisation into a form and sends them back as a whole list. knownPeople
 * splits the contacts it is given into form answers and others; the answers fill the form beside
 * the organisation's type, while the others wait outside it. On saving, organisationContactsList
 * turns the answers back into contacts.
 */
import type { ContactParams } from '../../../../contract/dossier/organisation';
import { callAppRpc } from '../../../core/backend/backend';
import { FormTask } from '../../../core/form/form_task';
import { usePickLocalized } from '../../../core/text/language';
import { SimplePage } from '../../../core/ui/pages/simple_page';
import { knownPeople, organisationContactsList } from '../filing/organisation_payload';
import { peopleItems } from '../wizards/organisation_people';

interface OrganisationPeoplePageProps {
  organisationId: string;
  type: string;
  /** Those of whom it is known. */
  contacts: readonly ContactParams[];
}

/** Asks who runs an organisation, and who can be asked about it; closes with true once that is saved. */
export function OrganisationPeoplePage({ organisationId, type, contacts }: OrganisationPeoplePageProps) {
  const pickLocalized = usePickLocalized();
  const known = knownPeople(contacts);
  return (
    <SimplePage title={pickLocalized('Responsables', 'Managers')}>
      <FormTask
        name="managers"
        about={organisationId}
        questions={peopleItems}
        start={{ ...known.form, org_type: type }}
        submitLabel={pickLocalized('Enregistrer', 'Save')}
        save={async (people) => {
          // known.others never enter the form, so they are added again here; without them the list
          // sent would hold only the people the form asked about.
          await callAppRpc('save_organization_contacts', {
            p_org: organisationId,
            p_contacts: [...organisationContactsList(people), ...known.others],
          });
        }}
      />
    </SimplePage>
  );
}
