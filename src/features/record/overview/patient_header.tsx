import type { RecordOverview } from '../../../core/patient/record_overview';
import { ageInYears } from '../../../core/text/counted';
import { usePickLocalized } from '../../../core/text/language';
import { feminineEnding, nameInitials } from '../../../core/text/names';
import { useFormat } from '../../../core/text/use_format';
import { PersonAvatar } from '../../../core/ui/facts/person_avatar';
import { Card } from '../../../core/ui/lists/card';
import styles from './patient_header.module.css';

/** Whose record it is. */
export function PatientHeader({ overview }: { overview: RecordOverview }) {
  const pickLocalized = usePickLocalized();
  const format = useFormat();
  const { full_name, sex, date_of_birth, age, zone_label, photo_path } = overview;
  const born =
    date_of_birth &&
    `${pickLocalized(`Né${feminineEnding(sex)} le`, 'Born on')} ${format.date(date_of_birth)}`;
  const years = age !== null && ageInYears(pickLocalized, age);
  return (
    <Card>
      <div className={styles.header}>
        <PersonAvatar photoPath={photo_path} initials={nameInitials(full_name ?? '')} radius={20} />
        <div className={styles.texts}>
          <p className={styles.name}>{full_name}</p>
          <p>
            <strong className={styles.role}>
              {pickLocalized(sex === 'FEMALE' ? 'Patiente' : 'Patient', 'Patient')}
            </strong>
            {born && ` • ${born}`}
          </p>
          <p>{[years, zone_label].filter(Boolean).join(' • ')}</p>
        </div>
      </div>
    </Card>
  );
}
