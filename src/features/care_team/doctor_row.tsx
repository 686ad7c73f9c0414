import type { DirectoryRow } from '../../../contract/care_team';
import { nameInitials } from '../../core/text/names';
import { PersonAvatar } from '../../core/ui/facts/person_avatar';
import { ListRow, type ListRowProps } from '../../core/ui/lists/list_row';
import { ProfessionalInfoPanel } from '../dossier/professional/professional_info_panel';

/** What the directory says of a doctor, for a row or the head of a card. */
export const aboutDoctor = (doctor: DirectoryRow, initials = nameInitials(doctor.name)) => ({
  leading: <PersonAvatar photoPath={doctor.photo_path} initials={initials} radius={22} />,
  title: doctor.name,
  subtitle: (
    <>
      <ProfessionalInfoPanel row={{ ...doctor }} />
      {doctor.zone_label}
    </>
  ),
});

interface DoctorRowProps extends Omit<ListRowProps, 'title'> {
  doctor: DirectoryRow;
  initials?: string;
}

/** A doctor in a list from which one is chosen. */
export const DoctorRow = ({ doctor, initials, ...row }: DoctorRowProps) => (
  <ListRow {...aboutDoctor(doctor, initials)} {...row} />
);
