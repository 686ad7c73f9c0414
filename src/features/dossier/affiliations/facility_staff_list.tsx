import { useQueryClient } from '@tanstack/react-query';
import IcOutlinePerson from '~icons/ic/outline-person';
import IcOutlinePersonAdd from '~icons/ic/outline-person-add';
import { pushView } from '../../../core/navigation/page_stack';
import { usePickLocalized } from '../../../core/text/language';
import { TextButton } from '../../../core/ui/buttons/text_button';
import { AffiliationList } from './affiliation_list';
import { orgStaffProvider } from './affiliations';
import { DeclareStaffSheet } from './declare_staff_sheet';

/** Who works for an organisation. */
export function FacilityStaffList({ organisationId }: { organisationId: string }) {
  const pickLocalized = usePickLocalized();
  const holders = useQueryClient();
  const staff = orgStaffProvider(organisationId);
  const openDeclareStaffSheet = async () => {
    if (await pushView<true>(<DeclareStaffSheet organisationId={organisationId} />, 'sheet')) {
      await holders.invalidateQueries(staff);
    }
  };
  return (
    <>
      <AffiliationList
        of={staff}
        side="ORGANIZATION"
        icon={<IcOutlinePerson />}
        nameOf={(row) => row.full_name}
        detailOf={(row) => row.license_number}
        waiting={pickLocalized('En attente du professionnel', 'Awaiting the professional')}
        empty={pickLocalized('Aucun membre du personnel déclaré.', 'No staff declared.')}
      />
      <TextButton
        label={pickLocalized('Déclarer un membre du personnel', 'Declare a staff member')}
        icon={<IcOutlinePersonAdd />}
        onPress={openDeclareStaffSheet}
      />
    </>
  );
}
