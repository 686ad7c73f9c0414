import { useQuery } from '@tanstack/react-query';
import IcOutlineContactPhone from '~icons/ic/outline-contact-phone';
import IcOutlineManageAccounts from '~icons/ic/outline-manage-accounts';
import IcRoundAdd from '~icons/ic/round-add';
import { pushView } from '../../core/navigation/page_stack';
import { usePickLocalized } from '../../core/text/language';
import { joinNames } from '../../core/text/names';
import { useWording, type Wording } from '../../core/text/wording';
import { AsyncContent } from '../../core/ui/async_content';
import { Card } from '../../core/ui/card';
import { ListRow } from '../../core/ui/list_row';
import { TextButton } from '../../core/ui/text_button';
import { organisationContactsProvider } from './organisation_contacts';
import { OrganisationPeoplePage } from './organisation_people_page';

const roles = new Map<string, Wording>([
  ['MANAGER', ['Gérant', 'Manager']],
  ['MEDICAL_DIRECTOR', ['Directeur médical', 'Medical director']],
  ['LEGAL_REPRESENTATIVE', ['Responsable légal', 'Legal representative']],
]);
const contactRoleLabel = (role: string): Wording =>
  roles.get(role) ?? ['Personne de contact', 'Contact person'];

interface FacilityContactsListProps {
  organisationId: string;
  type: string;
}

/** Who runs an organisation, and who can be asked about it. */
export function FacilityContactsList({ organisationId, type }: FacilityContactsListProps) {
  const pickLocalized = usePickLocalized();
  const text = useWording();
  const contacts = useQuery(organisationContactsProvider(organisationId));
  const add = async () => {
    if (await pushView<true>(<OrganisationPeoplePage organisationId={organisationId} type={type} />)) {
      await contacts.refetch();
    }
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
                subtitle={[...new Set([text(contactRoleLabel(role)), function_title, phone])]
                  .filter(Boolean)
                  .join(' · ')}
              />
            ))}
          </Card>
        )}
      </AsyncContent>
      {/* An application that was cut off may have arrived without them, and can't be sent like that. */}
      {contacts.data?.length === 0 && (
        <TextButton
          label={pickLocalized('Indiquer les responsables', 'Enter the managers')}
          icon={<IcRoundAdd />}
          onPress={add}
        />
      )}
    </>
  );
}
