import { useQuery } from '@tanstack/react-query';
import IcOutlineDelete from '~icons/ic/outline-delete';
import IcOutlineSchool from '~icons/ic/outline-school';
import IcRoundAdd from '~icons/ic/round-add';
import { pushView } from '../../../core/navigation/page_stack';
import { educationCatalogProvider } from '../../../core/reference/education_catalog';
import { usePickLocalized } from '../../../core/text/language';
import { useWording, type Wording } from '../../../core/text/wording';
import { IconButton } from '../../../core/ui/buttons/icon_button';
import { OutlinedButton } from '../../../core/ui/buttons/outlined_button';
import { FieldLabel } from '../../../core/ui/fields/field_label';
import { ListRow } from '../../../core/ui/lists/list_row';
import { type EducationEntry, educationSummary } from './education_entry';
import { EducationEntryPage } from './education_entry_page';
import styles from './list_field.module.css';
import { MissingNote } from './missing_note';

const mostEntries = 10;

const newEntry = (field: string | null): EducationEntry => ({
  country: 'CD',
  field_code: field,
  diploma_code: null,
  year: null,
});

const statusWording = (status: unknown): Wording => {
  if (status === 'VERIFIED') return ['Diplôme vérifié par Tuvela', 'Diploma verified by Tuvela'];
  if (status === 'REJECTED') return ['Non confirmé après vérification', 'Not confirmed after review'];
  return ['Déclaré par vous (non vérifié)', 'Self-declared (not verified)'];
};

interface EducationEntriesFieldProps {
  entries: readonly EducationEntry[];
  onChange: (entries: readonly EducationEntry[]) => void;
  /** The field of study with which a new entry begins. */
  defaultField: string | null;
  required: boolean;
  showsMissing: boolean;
}

/** What a professional has learned. An entry that was verified stays as it is. */
export function EducationEntriesField(props: EducationEntriesFieldProps) {
  const { entries, onChange, defaultField, required, showsMissing } = props;
  const pickLocalized = usePickLocalized();
  const text = useWording();
  const { data: catalog } = useQuery(educationCatalogProvider('CD'));
  const editEducationEntry = async (index: number) => {
    const entry = entries[index] ?? newEntry(defaultField);
    const edited = await pushView<EducationEntry>(<EducationEntryPage entry={entry} />);
    if (edited) onChange(index < entries.length ? entries.with(index, edited) : [...entries, edited]);
  };
  return (
    <div className={styles.field}>
      <FieldLabel
        required={required}
        text={pickLocalized(
          'Cursus de formation (université, institut, diplôme)',
          'Education (university, institute, diploma)',
        )}
      />
      {entries.map((entry, index) => {
        const isVerified = entry.status === 'VERIFIED';
        return (
          <ListRow
            key={entry.id ?? index}
            leading={<IcOutlineSchool />}
            title={educationSummary(text, entry, catalog)}
            subtitle={text(statusWording(entry.status))}
            onPress={isVerified ? undefined : () => editEducationEntry(index)}
            action={
              !isVerified && (
                <IconButton
                  label={pickLocalized('Retirer', 'Remove')}
                  icon={<IcOutlineDelete />}
                  onPress={() => onChange(entries.filter((other) => other !== entry))}
                />
              )
            }
          />
        );
      })}
      {showsMissing && required && entries.length === 0 && (
        <MissingNote>
          {pickLocalized('Ajoutez au moins un cursus.', 'Add at least one education entry.')}
        </MissingNote>
      )}
      {entries.length < mostEntries && (
        <OutlinedButton
          icon={<IcRoundAdd />}
          label={
            entries.length > 0
              ? pickLocalized('Ajouter un autre cursus', 'Add another education entry')
              : pickLocalized('Ajouter mon cursus', 'Add my education')
          }
          onPress={() => editEducationEntry(entries.length)}
        />
      )}
    </div>
  );
}
