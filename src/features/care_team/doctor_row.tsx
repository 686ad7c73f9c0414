import type { ReactNode } from 'react';
import type { DirectoryRow } from '../../../contract/care_team';
import { nameInitials } from '../../core/text/names';
import { PersonAvatar } from '../../core/ui/facts/person_avatar';
import { ListRow } from '../../core/ui/lists/list_row';
import { ProfessionalInfoPanel } from '../dossier/professional/professional_info_panel';

interface DoctorRowProps {
  doctor: DirectoryRow;
  trailing?: ReactNode;
  /** A control of its own at the end. */
  action?: ReactNode;
  onPress?: () => void;
}

/** A doctor as the directory knows her. */
export const DoctorRow = ({ doctor, ...row }: DoctorRowProps) => (
  <ListRow
    {...row}
    leading={<PersonAvatar photoPath={doctor.photo_path} initials={nameInitials(doctor.name)} radius={22} />}
    title={doctor.name}
    subtitle={
      <>
        <ProfessionalInfoPanel row={{ ...doctor }} />
        {doctor.zone_label}
      </>
    }
  />
);
