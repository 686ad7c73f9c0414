import { useQuery } from '@tanstack/react-query';
import IcRoundWarningAmber from '~icons/ic/round-warning-amber';
import { lazyForm } from '../../../core/navigation/lazy_page';
import { pushView } from '../../../core/navigation/page_stack';
import { AllergyNote, keptAllergiesProvider } from '../../../core/patient/known_allergies';
import { unreadAllergies } from '../../../core/patient/unknown_allergies';
import { usePickLocalized } from '../../../core/text/language';
import { useFormat } from '../../../core/text/use_format';
import { useWording } from '../../../core/text/wording';
import { TextButton } from '../../../core/ui/buttons/text_button';
import { ListRow } from '../../../core/ui/lists/list_row';
import { AsyncContent } from '../../../core/ui/pages/async_content';
import { openMenu } from '../../../core/ui/pages/menu_sheet';
import { askCorrection } from '../../privacy/ask_correction';
import { GrowingSection } from './record_section';

export const addAllergyDialog = lazyForm(async () => (await import('./add_allergy_dialog')).AddAllergyDialog);

interface AllergiesCardProps {
  patientId: string;
  name: string;
}

/** What a child mustn't be given, where her family adds to it: doctors and nurses read it before they treat her. */
export function AllergiesCard({ patientId, name }: AllergiesCardProps) {
  const pickLocalized = usePickLocalized();
  const text = useWording();
  const format = useFormat();
  const allergies = useQuery(keptAllergiesProvider(patientId));
  const { data, savedAt = null } = allergies.data ?? {};
  const addAllergy = () => void pushView(addAllergyDialog({ patientId, name }), 'dialog');
  if (data?.length === 0)
    return (
      <ListRow
        leading={<IcRoundWarningAmber />}
        title="Allergies"
        subtitle={[
          pickLocalized('Aucune allergie déclarée', 'No allergy reported'),
          // The other parent may have added one since.
          savedAt && format.dateTime(savedAt),
        ]
          .filter(Boolean)
          .join(' · ')}
        action={<TextButton label={pickLocalized('Ajouter', 'Add')} onPress={addAllergy} />}
      />
    );
  const ask = (substance: string) =>
    askCorrection({ patientId, name, what: `${pickLocalized('allergie', 'allergy')} (${substance})` });
  // A request that names them all would take away those that are true.
  const correct = ([first, ...others]: readonly { substance: string }[]) => {
    if (!first) return undefined;
    if (others.length === 0) return () => ask(first.substance);
    const entries = [first, ...others].map(({ substance }) => ({
      label: substance,
      icon: <IcRoundWarningAmber />,
      onPress: () => ask(substance),
    }));
    return () => void openMenu(entries, pickLocalized('Corriger', 'Correct'));
  };
  return (
    <GrowingSection
      onAdd={addAllergy}
      onCorrect={data && correct(data)}
      icon={<IcRoundWarningAmber />}
      title="Allergies"
    >
      <AsyncContent of={allergies} failure={text(unreadAllergies)}>
        {({ data: rows }) => <AllergyNote allergies={rows} />}
      </AsyncContent>
    </GrowingSection>
  );
}
