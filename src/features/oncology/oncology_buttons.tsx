import IcOutlineMedicalServices from '~icons/ic/outline-medical-services';
import IcRoundEmergency from '~icons/ic/round-emergency';
import { useRepresentedPatient } from '../../core/account/active_patient';
import { push } from '../../core/navigation/page_stack';
import { usePickLocalized } from '../../core/text/language';
import { OutlinedButton } from '../../core/ui/buttons/outlined_button';
import { PrimaryButton } from '../../core/ui/buttons/primary_button';
import { useOncologyPages } from './oncology_pages';

export function OncologyEmergencyButton() {
  const pickLocalized = usePickLocalized();
  const isForOther = useRepresentedPatient() != null;
  return (
    <OutlinedButton
      danger
      icon={<IcRoundEmergency />}
      label={pickLocalized('Urgence', 'Emergency')}
      onPress={() => void push(isForOther ? '/emergency?child' : '/emergency')}
    />
  );
}

/** Where information ends, a doctor goes on. */
export function SpecialistButton({ isAside }: { isAside?: boolean }) {
  const pickLocalized = usePickLocalized();
  const pages = useOncologyPages();
  const Look = isAside ? OutlinedButton : PrimaryButton;
  const openSpecialistConsultation = () => void pages.open('/oncology/consult');
  return (
    <Look
      icon={<IcOutlineMedicalServices />}
      label={pickLocalized('Consulter un spécialiste', 'See a specialist')}
      onPress={openSpecialistConsultation}
    />
  );
}
