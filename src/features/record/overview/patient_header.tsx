import type { RecordOverview } from '../../../core/patient/record_overview';
import { ageInYears } from '../../../core/text/counted';
import { usePickLocalized } from '../../../core/text/language';
import { nameInitials } from '../../../core/text/names';
import { useFormat } from '../../../core/text/use_format';
import { labelled } from '../../../core/text/wording';
import { PersonAvatar } from '../../../core/ui/facts/person_avatar';
import { Card } from '../../../core/ui/lists/card';
import styles from './patient_header.module.css';

/** Whose record it is, and what she mustn't be given. */
export function PatientHeader({ overview }: { overview: RecordOverview }) {
  const pickLocalized = usePickLocalized();
  const format = useFormat();
  const { full_name, sex, date_of_birth, age, zone_label, photo_path, allergies } = overview;
  const born = date_of_birth && `${pickLocalized('Né(e) le ', 'Born on ')}${format.date(date_of_birth)}`;
  return (
    <Card>
      <div className={styles.header}>
        <PersonAvatar photoPath={photo_path} initials={nameInitials(full_name ?? '')} radius={34} />
        <div className={styles.texts}>
          <p className={styles.name}>{full_name}</p>
          <p className={styles.role}>{pickLocalized(sex === 'FEMALE' ? 'Patiente' : 'Patient', 'Patient')}</p>
          {born && <p>{[born, age != null && ageInYears(pickLocalized, age)].filter(Boolean).join(' • ')}</p>}
          {zone_label && <p>{zone_label}</p>}
          {allergies.length > 0 && (
            <p className={styles.allergies}>
              {labelled(pickLocalized, 'Allergies', allergies.map(({ substance }) => substance).join(', '))}
            </p>
          )}
        </div>
      </div>
    </Card>
  );
}
