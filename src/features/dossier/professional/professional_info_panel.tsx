import type { JsonMap } from '../../../core/backend/json_map';
import { type PickLocalized, usePickLocalized } from '../../../core/text/language';
import { LabelValueLine } from '../../../core/ui/facts/label_value_line';
import { experienceText } from '../career/experience_text';
import { professionLabel } from './profession_label';
import styles from './professional_info_panel.module.css';

const nameOf = (value: unknown): string | null => {
  const name = (value as JsonMap | null | undefined)?.name;
  return typeof name === 'string' ? name : null;
};

/** The main specialty, and what the doctor knows best in it. */
function specialisationOf(row: JsonMap, pickLocalized: PickLocalized): string {
  const specialty = nameOf(row.specialty);
  if (specialty === null)
    return pickLocalized('Spécialisation non renseignée', 'Specialisation not provided');
  const areas = Array.isArray(row.areas) ? row.areas.slice(0, 3).join(', ') : '';
  return areas ? `${specialty} — ${areas}` : specialty;
}

/** What the professional directory knows of somebody, given as its row. */
export function ProfessionalInfoPanel({ row }: { row: JsonMap }) {
  const pickLocalized = usePickLocalized();
  return (
    <div className={styles.panel}>
      <LabelValueLine
        label={pickLocalized('Identifiant Tuvela', 'Tuvela ID')}
        value={typeof row.tuvela_number === 'string' ? row.tuvela_number : '—'}
      />
      <LabelValueLine label="Profession" value={professionLabel(pickLocalized, row.profession)} />
      {row.profession === 'DOCTOR' && (
        <LabelValueLine
          label={pickLocalized('Spécialisation', 'Specialisation')}
          value={specialisationOf(row, pickLocalized)}
        />
      )}
      <LabelValueLine
        label={pickLocalized('Établissement', 'Facility')}
        value={nameOf(row.organization) ?? pickLocalized('Non renseigné', 'Not provided')}
      />
      <LabelValueLine
        label={pickLocalized('Expérience', 'Experience')}
        value={experienceText(pickLocalized, row.experience)}
      />
    </div>
  );
}
