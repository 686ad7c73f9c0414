import { useQueryClient } from '@tanstack/react-query';
import { FormDialog } from '../../../core/form/form_dialog';
import { showMessageSnack } from '../../../core/navigation/snack';
import { allergiesProvider } from '../../../core/patient/known_allergies';
import { notedAllergiesProvider } from '../../../core/patient/noted_allergies';
import { usePickLocalized } from '../../../core/text/language';
import { useWording } from '../../../core/text/wording';
import { allergyEntry } from './reported_entries';

/** Asks a family what a child mustn't be given, or whoever treats somebody without an account. */
export function AddAllergyDialog({ patientId, name }: { patientId: string; name: string }) {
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
            // The entries of a record don't tell the reaction.
            isSame: (row, { substance, reaction }) =>
              row.substance === substance && (row.reaction == null || row.reaction === reaction),
            create(sent) {
              holders.removeQueries(notedAllergiesProvider(patientId));
              return allergyEntry.insert(patientId, sent);
            },
          },
          answers,
        );
        void holders.invalidateQueries(list);
        showMessageSnack(pickLocalized('Enregistré (déclaré par vous)', 'Saved (reported by you)'));
      }}
    />
  );
}
