import { useState } from 'react';
import type { ContactParams } from '../../../../contract/dossier/organisation';
import { callAppRpc } from '../../../core/backend/backend';
import { FormMapProvider } from '../../../core/form/form_field';
import { FormItems } from '../../../core/form/form_items';
import { createFormMap } from '../../../core/form/form_map';
import { checkForm } from '../../../core/form/form_problems';
import { useUnsavedAnswers } from '../../../core/form/unsaved_answers';
import { usePage } from '../../../core/navigation/page_context';
import { usePickLocalized } from '../../../core/text/language';
import { SimplePage } from '../../../core/ui/pages/simple_page';
import { TaskForm } from '../../../core/ui/pages/task_form';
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
  const page = usePage();
  const pickLocalized = usePickLocalized();
  const [known] = useState(() => knownPeople(contacts));
  const [form] = useState(() => createFormMap({ ...known.form, org_type: type }));
  useUnsavedAnswers(form);
  async function save() {
    if (!checkForm(form, peopleItems)) return;
    await callAppRpc('save_organization_contacts', {
      p_org: organisationId,
      p_contacts: [...organisationContactsList(form.values()), ...known.others],
    });
    page.close(true);
  }

  return (
    <SimplePage title={pickLocalized('Responsables', 'Managers')}>
      <TaskForm submitLabel={pickLocalized('Enregistrer', 'Save')} onSubmit={save}>
        <FormMapProvider form={form}>
          <FormItems items={peopleItems} />
        </FormMapProvider>
      </TaskForm>
    </SimplePage>
  );
}
