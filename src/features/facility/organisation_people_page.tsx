import { useMutation } from '@tanstack/react-query';
import { useId, useState } from 'react';
import type { ContactParams } from '../../../contract/application/organisation';
import { callAppRpc } from '../../core/backend/backend';
import { FormMapProvider } from '../../core/form/form_field';
import { FormItems } from '../../core/form/form_items';
import { createFormMap } from '../../core/form/form_map';
import { checkForm } from '../../core/form/form_problems';
import { useUnsavedAnswers } from '../../core/form/unsaved_answers';
import { usePage } from '../../core/navigation/page_context';
import { showErrorSnack } from '../../core/navigation/snack';
import { usePickLocalized } from '../../core/text/language';
import { PrimaryButton } from '../../core/ui/buttons/primary_button';
import { Form } from '../../core/ui/fields/form';
import { SimplePage } from '../../core/ui/pages/simple_page';
import { knownPeople, organisationContactsList } from '../application/filing/organisation_payload';
import { peopleItems } from '../application/wizards/organisation_people';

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
  const formId = useId();
  const [known] = useState(() => knownPeople(contacts));
  const [form] = useState(() => createFormMap({ ...known.form, org_type: type }));
  useUnsavedAnswers(form);
  const save = useMutation({
    mutationFn: () =>
      callAppRpc('save_organization_contacts', {
        p_org: organisationId,
        p_contacts: [...organisationContactsList(form.values()), ...known.others],
      }),
    onSuccess: () => page.close(true),
    onError: showErrorSnack,
  });
  return (
    <SimplePage
      title={pickLocalized('Responsables', 'Managers')}
      footer={
        <PrimaryButton
          type="submit"
          form={formId}
          label={pickLocalized('Enregistrer', 'Save')}
          busy={save.isPending}
        />
      }
    >
      <FormMapProvider form={form}>
        <Form id={formId} leadsOn onSubmit={() => checkForm(form, peopleItems) && save.mutate()}>
          <FormItems items={peopleItems} />
        </Form>
      </FormMapProvider>
    </SimplePage>
  );
}
