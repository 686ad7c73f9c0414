import { useQuery } from '@tanstack/react-query';
import IcOutlineDelete from '~icons/ic/outline-delete';
import IcRoundAdd from '~icons/ic/round-add';
import { toggled } from '../../../core/form/answer_list';
import { type Specialty, specialtiesCatalogProvider } from '../../../core/reference/specialties_catalog';
import { usePickLocalized } from '../../../core/text/language';
import { useWording } from '../../../core/text/wording';
import { IconButton } from '../../../core/ui/buttons/icon_button';
import { TextButton } from '../../../core/ui/buttons/text_button';
import { ChipGroup } from '../../../core/ui/fields/chip_group';
import { SelectField } from '../../../core/ui/fields/select_field';
import { TextField } from '../../../core/ui/fields/text_field';
import { Card } from '../../../core/ui/lists/card';
import { Spinner } from '../../../core/ui/pages/spinner';
import { checkedAnswer } from '../frame/dossier_questions';
import styles from './list_field.module.css';
import { blankSpecialty, type SpecialtyEntry } from './specialties';

const mostSpecialties = 5;

interface SpecialtiesFieldProps {
  entries: readonly SpecialtyEntry[];
  onChange: (entries: readonly SpecialtyEntry[]) => void;
  showsMissing: boolean;
  /** The main specialty once the operator has verified it: it can no longer be changed here. */
  lockedMain?: string | null;
}

/** What a doctor is specialised in: one main specialty and others. */
export function SpecialtiesField({ entries, onChange, showsMissing, lockedMain }: SpecialtiesFieldProps) {
  const pickLocalized = usePickLocalized();
  const { data: catalog, error, isFetching, refetch } = useQuery(specialtiesCatalogProvider);
  if (!catalog) {
    return error || !isFetching ? (
      <div className={styles.field} role="alert">
        <p className={styles.failure}>
          {pickLocalized('Liste des spécialités indisponible (connexion ?)', 'Specialty list unavailable')}
        </p>
        <TextButton label={pickLocalized('Réessayer', 'Retry')} busy={isFetching} onPress={refetch} />
      </div>
    ) : (
      <Spinner label={pickLocalized('Chargement…', 'Loading…')} />
    );
  }
  const shown = entries.length > 0 ? entries : [blankSpecialty(true)];
  return (
    <div className={styles.field}>
      {shown.map((entry, index) => {
        const others = shown.filter((other) => other !== entry);
        return (
          <SpecialtyEntryCard
            key={`${index} ${entry.code}`}
            entry={entry}
            catalog={catalog.filter(({ code }) => !others.some((other) => other.code === code))}
            isLocked={entry.is_primary === true && Boolean(lockedMain)}
            showsMissing={showsMissing}
            onChange={(changed) => onChange(shown.with(index, changed))}
            onRemove={entry.is_primary ? undefined : () => onChange(others)}
          />
        );
      })}
      {shown.length < mostSpecialties && (
        <TextButton
          icon={<IcRoundAdd />}
          label={pickLocalized(
            'Ajouter une autre spécialité (si vous en avez plusieurs)',
            'Add another specialty',
          )}
          onPress={() => onChange([...shown, blankSpecialty(false)])}
        />
      )}
      <p className={styles.note}>
        {pickLocalized(
          'Les domaines choisis sont déclarés par vous : ce ne sont pas des titres officiels. Joignez les diplômes de spécialisation dans les documents.',
          'Selected areas are self-declared, not official titles. Attach specialisation diplomas in the documents.',
        )}
      </p>
    </div>
  );
}

interface SpecialtyEntryCardProps {
  entry: SpecialtyEntry;
  /** What can be chosen here. */
  catalog: readonly Specialty[];
  isLocked: boolean;
  showsMissing: boolean;
  onChange: (entry: SpecialtyEntry) => void;
  /** The main specialty can't be removed. */
  onRemove?: () => void;
}

function SpecialtyEntryCard(props: SpecialtyEntryCardProps) {
  const { entry, catalog, isLocked, showsMissing, onChange, onRemove } = props;
  const pickLocalized = usePickLocalized();
  const text = useWording();
  const areas = catalog.find(({ code }) => code === entry.code)?.areas ?? [];
  const chosenAreas = entry.areas ?? [];
  return (
    <Card>
      <div className={styles.head}>
        <SelectField
          label={
            entry.is_primary
              ? pickLocalized('Spécialité principale', 'Main specialty')
              : pickLocalized('Autre spécialité', 'Other specialty')
          }
          required={entry.is_primary}
          hint={pickLocalized('Choisir la spécialité', 'Choose the specialty')}
          locked={isLocked ? text(checkedAnswer) : undefined}
          error={showsMissing && !entry.code ? pickLocalized('Champ obligatoire', 'Required') : null}
          options={catalog.map(({ code, name }) => ({ value: code, label: text(name) }))}
          value={entry.code ?? null}
          onChange={(code) => onChange({ ...entry, code, areas: [] })}
        />
        {onRemove && (
          <IconButton
            label={pickLocalized('Retirer', 'Remove')}
            icon={<IcOutlineDelete />}
            onPress={onRemove}
          />
        )}
      </div>
      {areas.length > 0 && (
        <ChipGroup
          label={pickLocalized(
            "Sous-spécialités et domaines d'expertise (facultatif)",
            'Sub-specialties and areas of expertise (optional)',
          )}
          options={areas.map(({ code, name, recognized }) => ({
            value: code,
            label: text(name) + (recognized ? ' ✓' : ''),
          }))}
          input={(code) => ({
            type: 'checkbox',
            checked: chosenAreas.includes(code),
            onChange: () => onChange({ ...entry, areas: toggled(chosenAreas, code) }),
          })}
        />
      )}
      <TextField
        label={pickLocalized('Compétence complémentaire (facultatif)', 'Additional competence (optional)')}
        defaultValue={entry.complementary ?? ''}
        onChange={(complementary) => onChange({ ...entry, complementary })}
      />
    </Card>
  );
}
