import IcRoundMedicalServices from '~icons/ic/round-medical-services';
import { usePage } from '../../core/navigation/page_context';
import { pushView } from '../../core/navigation/page_stack';
import { usePickLocalized } from '../../core/text/language';
import { DialogFrame } from '../../core/ui/dialogs/dialog_frame';
import { ListRow } from '../../core/ui/lists/list_row';
import type { CareDoctor } from '../care_team/care_doctors';

/** The user id of the doctor who shall see the photos; nothing when she thinks better of it. */
export const chooseReviewer = (doctors: readonly CareDoctor[]): Promise<string | undefined> =>
  pushView<string>(<ReviewerSheet doctors={doctors} />, 'sheet');

function ReviewerSheet({ doctors }: { doctors: readonly CareDoctor[] }) {
  const page = usePage();
  const pickLocalized = usePickLocalized();
  return (
    <DialogFrame title={pickLocalized('Choisir le médecin', 'Choose the doctor')}>
      {doctors.map(({ memberUserId, fullName, specialtyFr, specialtyEn }) => (
        <ListRow
          key={memberUserId}
          leading={<IcRoundMedicalServices />}
          tone="teal"
          title={fullName}
          subtitle={pickLocalized(specialtyFr, specialtyEn)}
          onPress={() => page.close(memberUserId)}
        />
      ))}
    </DialogFrame>
  );
}
