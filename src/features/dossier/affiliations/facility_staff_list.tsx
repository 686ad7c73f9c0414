import { useQueryClient } from '@tanstack/react-query';
import IcOutlinePerson from '~icons/ic/outline-person';
import IcOutlinePersonAdd from '~icons/ic/outline-person-add';
import type { StaffRow } from '../../../../contract/dossier/affiliations';
import { pushView } from '../../../core/navigation/page_stack';
import { usePickLocalized } from '../../../core/text/language';
import { TextButton } from '../../../core/ui/buttons/text_button';
import { AffiliationList, type AffiliationSide, AskedAffiliations, LeadToAsked } from './affiliation_list';
import { orgStaffProvider } from './affiliations';
import { DeclareStaffSheet } from './declare_staff_sheet';

const staffSide = (organisationId: string) =>
  ({
    of: orgStaffProvider(organisationId),
    side: 'ORGANIZATION',
    icon: <IcOutlinePerson />,
    nameOf: (row) => row.full_name,
    detailOf: (row) => row.license_number,
  }) satisfies AffiliationSide<StaffRow>;

/** Professionals who say that they work there. */
export function StaffToConfirm({ organisationId }: { organisationId: string }) {
  const pickLocalized = usePickLocalized();
  const title = pickLocalized('Travaillent-ils ici ?', 'Do they work here?');
  return <AskedAffiliations {...staffSide(organisationId)} title={title} />;
}

/** Leads down to them, where everybody stands below. */
export const LeadToStaff = ({ organisationId }: { organisationId: string }) => (
  <LeadToAsked {...staffSide(organisationId)} />
);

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
        {...staffSide(organisationId)}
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
