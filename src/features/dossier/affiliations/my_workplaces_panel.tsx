import { useQueryClient } from '@tanstack/react-query';
import IcOutlineLocalHospital from '~icons/ic/outline-local-hospital';
import IcRoundAdd from '~icons/ic/round-add';
import type { MyAffiliationRow } from '../../../../contract/dossier/affiliations';
import { pushView } from '../../../core/navigation/page_stack';
import { usePickLocalized } from '../../../core/text/language';
import { TextButton } from '../../../core/ui/buttons/text_button';
import { AffiliationList, type AffiliationSide, LeadToAsked } from './affiliation_list';
import { myAffiliationsProvider } from './affiliations';
import { DeclareWorkplaceSheet } from './declare_workplace_sheet';

const hers = {
  of: myAffiliationsProvider,
  side: 'PROFESSIONAL',
  icon: <IcOutlineLocalHospital />,
  nameOf: (row) => row.org_name,
} satisfies AffiliationSide<MyAffiliationRow>;

/** Some facilities say that she works there. */
export const WorkplacesToConfirm = () => <LeadToAsked {...hers} />;

/** Where the signed-in professional works. */
export function MyWorkplacesPanel() {
  const pickLocalized = usePickLocalized();
  const holders = useQueryClient();
  const openDeclareWorkplaceSheet = async () => {
    if (await pushView<true>(<DeclareWorkplaceSheet />, 'sheet')) {
      await holders.invalidateQueries(myAffiliationsProvider);
    }
  };
  return (
    <>
      <AffiliationList
        {...hers}
        waiting={pickLocalized('En attente de la structure', 'Awaiting the facility')}
        empty={pickLocalized('Aucun établissement déclaré.', 'No workplace declared.')}
        emptyHint={pickLocalized(
          'Ceux que vous avez écrits vous-même se trouvent dans votre profil professionnel.',
          'Those that you wrote yourself are in your professional profile.',
        )}
      />
      <TextButton
        label={pickLocalized('Déclarer un établissement', 'Declare a workplace')}
        icon={<IcRoundAdd />}
        onPress={openDeclareWorkplaceSheet}
      />
    </>
  );
}
