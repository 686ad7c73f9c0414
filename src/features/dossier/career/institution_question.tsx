import IcRoundSearch from '~icons/ic/round-search';
import { useFormField, useFormMap } from '../../../core/form/form_field';
import { pushView } from '../../../core/navigation/page_stack';
import type { TrainingInstitution } from '../../../core/reference/education_catalog';
import { usePickLocalized } from '../../../core/text/language';
import { OutlinedButton } from '../../../core/ui/buttons/outlined_button';
import { TextButton } from '../../../core/ui/buttons/text_button';
import { FieldLabel } from '../../../core/ui/fields/field_label';
import { InstitutionSearchSheet, institutionName, missingInstitution } from './institution_search_sheet';
import styles from './list_field.module.css';
import { MissingNote } from './missing_note';

interface InstitutionQuestionProps {
  institutions: readonly TrainingInstitution[];
  chosen: TrainingInstitution | undefined;
  isUnlisted: boolean;
}

/** Where somebody has learned: found in the list, or told in the fields below. */
export function InstitutionQuestion({ institutions, chosen, isUnlisted }: InstitutionQuestionProps) {
  const pickLocalized = usePickLocalized();
  const form = useFormMap();
  const { error } = useFormField('institution_code');
  const choose = (code: string | undefined) =>
    form.change({
      institution_code: code === missingInstitution ? undefined : code,
      is_unlisted: code === missingInstitution,
      unit_code: undefined,
    });
  const pickTrainingInstitution = async () => {
    const code = await pushView<string>(<InstitutionSearchSheet institutions={institutions} />, 'sheet');
    if (code) choose(code);
  };
  return (
    <div className={styles.field}>
      <FieldLabel
        required
        text={pickLocalized('Université ou établissement de formation', 'University or training institution')}
      />
      {error && <MissingNote>{error}</MissingNote>}
      {!isUnlisted && (
        <OutlinedButton
          icon={<IcRoundSearch />}
          label={
            chosen
              ? institutionName(chosen)
              : pickLocalized('Rechercher par nom ou par sigle', 'Search by name or acronym')
          }
          onPress={pickTrainingInstitution}
        />
      )}
      {isUnlisted && institutions.length > 0 && (
        <>
          <p>
            {pickLocalized(
              'Mon établissement ou ma formation ne figure pas dans la liste',
              'My institution or training is not listed',
            )}
          </p>
          <TextButton
            label={pickLocalized('Revenir à la liste', 'Back to the list')}
            onPress={() => choose(undefined)}
          />
        </>
      )}
    </div>
  );
}
