import type { JsonMap } from '../../../core/backend/json_map';
import { usePickLocalized } from '../../../core/text/language';
import { labelled } from '../../../core/text/wording';
import hidden from '../../../core/ui/visually_hidden.module.css';
import { experienceText } from '../career/experience_text';
import { professionLabel } from './profession_label';
import styles from './professional_info_panel.module.css';

const nameOf = (value: unknown): string | null => {
  const name = (value as JsonMap | null | undefined)?.name;
  return typeof name === 'string' ? name : null;
};

/** The main specialty, and what the doctor knows best in it. */
function specialisationOf({ specialty, areas }: JsonMap): string | null {
  const name = nameOf(specialty);
  return name && Array.isArray(areas) && areas.length > 0
    ? `${name} — ${areas.slice(0, 3).join(', ')}`
    : name;
}

/** What the professional directory knows of somebody, given as its row: what one chooses her by stands out. */
export function ProfessionalInfoPanel({ row }: { row: JsonMap }) {
  const pickLocalized = usePickLocalized();
  const isDoctor = row.profession === 'DOCTOR';
  const specialisation = isDoctor ? specialisationOf(row) : null;
  const facility = nameOf(row.organization);
  const specialisationLabel = pickLocalized('Spécialisation', 'Specialisation');
  const facilityLabel = pickLocalized('Établissement', 'Facility');
  return (
    <>
      {specialisation && <MainFact label={specialisationLabel} value={specialisation} />}
      {facility && <MainFact label={facilityLabel} value={facility} />}
      <span className={styles.details}>
        {[
          labelled(pickLocalized, ['Identifiant Tuvela', 'Tuvela ID'], String(row.tuvela_number ?? '—')),
          professionLabel(pickLocalized, row.profession),
          isDoctor &&
            !specialisation &&
            pickLocalized('Spécialisation non renseignée', 'Specialisation not provided'),
          !facility && labelled(pickLocalized, facilityLabel, pickLocalized('Non renseigné', 'Not provided')),
          experienceText(pickLocalized, row.experience),
        ]
          .filter(Boolean)
          .join(' · ')}
      </span>
    </>
  );
}

/** Everybody sees what it is; whoever listens is told. */
const MainFact = ({ label, value }: { label: string; value: string }) => (
  <span className={styles.main}>
    <span className={hidden.hidden}>{label}: </span>
    {value}
  </span>
);
