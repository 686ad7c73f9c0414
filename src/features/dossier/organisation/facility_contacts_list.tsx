import { useQuery } from '@tanstack/react-query';
import IcOutlineContactPhone from '~icons/ic/outline-contact-phone';
import IcOutlineEdit from '~icons/ic/outline-edit';
import IcOutlineManageAccounts from '~icons/ic/outline-manage-accounts';
import IcRoundSupportAgent from '~icons/ic/round-support-agent';
import type { ContactParams } from '../../../../contract/dossier/organisation';
import { push, pushView } from '../../../core/navigation/page_stack';
import { usePickLocalized } from '../../../core/text/language';
import { joinNames } from '../../../core/text/names';
import { vocabulary } from '../../../core/text/vocabulary';
import { frenchText, useWording, type Wording } from '../../../core/text/wording';
import { TextButton } from '../../../core/ui/buttons/text_button';
import { Card } from '../../../core/ui/lists/card';
import { ListRow } from '../../../core/ui/lists/list_row';
import { AsyncContent } from '../../../core/ui/pages/async_content';
import { functionTitles } from '../wizards/shared_questions';
import { organisationContactsProvider } from './organisation_contacts';
import { OrganisationPeoplePage } from './organisation_people_page';

const contactRoleLabel = vocabulary(
  {
    MANAGER: ['Gérant', 'Manager'],
    MEDICAL_DIRECTOR: ['Directeur médical', 'Medical director'],
    LEGAL_REPRESENTATIVE: ['Responsable légal', 'Legal representative'],
  },
  ['Personne de contact', 'Contact person'],
).wording;

/** An answer of the list is kept in French. */
const positionLabel = (title: string | null): Wording =>
  functionTitles.find((listed) => frenchText(listed) === title) ?? title ?? '';

interface FacilityContactsListProps {
  organisationId: string;
  type: string;
  /** From the check of the application on only support changes who runs it. */
  readOnly: boolean;
}

/** Who runs an organisation, and who can be asked about it. */
export function FacilityContactsList({ organisationId, type, readOnly }: FacilityContactsListProps) {
  const pickLocalized = usePickLocalized();
  const text = useWording();
  const contacts = useQuery(organisationContactsProvider(organisationId));
  const edit = async (known: readonly ContactParams[]) => {
    const page = <OrganisationPeoplePage organisationId={organisationId} type={type} contacts={known} />;
    if (await pushView<true>(page)) await contacts.refetch();
  };
  return (
    <>
      <AsyncContent
        of={contacts}
        isEmpty={(rows) => rows.length === 0}
        empty={pickLocalized('Aucun membre du personnel déclaré.', 'No staff declared.')}
      >
        {(rows) => (
          <Card>
            {rows.map(({ id, role, last_name, middle_name, first_name, function_title, phone }) => (
              <ListRow
                key={id}
                leading={role === 'MANAGER' ? <IcOutlineManageAccounts /> : <IcOutlineContactPhone />}
                title={joinNames(last_name, middle_name, first_name)}
                subtitle={[
                  ...new Set([contactRoleLabel(role), positionLabel(function_title), phone ?? ''].map(text)),
                ]
                  .filter(Boolean)
                  .join(' · ')}
              />
            ))}
          </Card>
        )}
      </AsyncContent>
      {contacts.data && !readOnly && (
        <TextButton
          label={
            contacts.data.length === 0
              ? pickLocalized('Indiquer les responsables', 'Enter the managers')
              : pickLocalized('Modifier les responsables', 'Edit the managers')
          }
          icon={<IcOutlineEdit />}
          onPress={() => edit(contacts.data)}
        />
      )}
      {readOnly && (
        <ListRow
          leading={<IcRoundSupportAgent />}
          title={pickLocalized('Changer les responsables', 'Change the managers')}
          subtitle={pickLocalized(
            'Le support Tuvela le fait pour vous, une fois le dossier envoyé ou validé.',
            'Tuvela support does it for you, once the file has been sent or approved.',
          )}
          onPress={() => push('/support')}
        />
      )}
    </>
  );
}
