import { useQuery, useQueryClient } from '@tanstack/react-query';
import IcRoundWarningAmber from '~icons/ic/round-warning-amber';
import { FormDialog } from '../../../core/form/form_dialog';
import { pushView } from '../../../core/navigation/page_stack';
import { showMessageSnack } from '../../../core/navigation/snack';
import { allergiesProvider, KnownAllergies } from '../../../core/patient/known_allergies';
import { usePickLocalized } from '../../../core/text/language';
import { useWording } from '../../../core/text/wording';
import { TextButton } from '../../../core/ui/buttons/text_button';
import { ListRow } from '../../../core/ui/lists/list_row';
import { GrowingSection } from './record_section';
import { allergyEntry } from './reported_entries';

interface AllergiesCardProps {
  patientId: string;
  name: string;
}

/** What a child mustn't be given, where her family adds to it: doctors and nurses read it before they treat her. */
export function AllergiesCard({ patientId, name }: AllergiesCardProps) {
  const pickLocalized = usePickLocalized();
  const { data } = useQuery(allergiesProvider(patientId));
  const add = () => void pushView(<AddAllergyDialog patientId={patientId} name={name} />, 'dialog');
  if (data?.length === 0)
    return (
      <ListRow
        leading={<IcRoundWarningAmber />}
        title="Allergies"
        subtitle={pickLocalized('Aucune allergie déclarée', 'No allergy reported')}
        action={<TextButton label={pickLocalized('Ajouter', 'Add')} onPress={add} />}
      />
    );
  return (
    <GrowingSection onAdd={add} icon={<IcRoundWarningAmber />} title="Allergies">
      <KnownAllergies patientId={patientId} />
    </GrowingSection>
  );
}

function AddAllergyDialog({ patientId, name }: AllergiesCardProps) {
  const pickLocalized = usePickLocalized();
  const text = useWording();
  const holders = useQueryClient();
  const list = allergiesProvider(patientId);
  return (
    <FormDialog
      name={allergyEntry.name}
      about={patientId}
      title={text(allergyEntry.title)}
      subject={name}
      saveLabel={pickLocalized('Enregistrer', 'Save')}
      questions={allergyEntry.questions}
      save={async (answers, { createOnce }) => {
        await createOnce(
          {
            list,
            rowsOf: (rows) => rows,
            isSame: (row, { substance, reaction }) =>
              row.substance === substance && (row.reaction ?? '') === (reaction ?? ''),
            create: (sent) => allergyEntry.insert(patientId, sent),
          },
          answers,
        );
        void holders.invalidateQueries(list);
        showMessageSnack(pickLocalized('Enregistré (déclaré par vous)', 'Saved (reported by you)'));
      }}
    />
  );
}
