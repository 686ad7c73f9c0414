import IcRoundHourglassTop from '~icons/ic/round-hourglass-top';
import { usePickLocalized } from '../../core/text/language';
import { EmptyNote } from '../../core/ui/pages/empty_note';
import { SimplePage } from '../../core/ui/pages/simple_page';
import { OncologyEmergencyButton, SpecialistButton } from './oncology_buttons';

/** Stands for a section whose information nobody has approved yet. */
export function OncologyPendingPage({ title }: { title: string | null }) {
  const pickLocalized = usePickLocalized();
  return (
    <SimplePage title={title ?? 'Tuvela Oncology'}>
      <EmptyNote icon={<IcRoundHourglassTop aria-hidden="true" />}>
        <h2>{pickLocalized('Contenus en cours de validation', 'Content under medical review')}</h2>
        <p>
          {pickLocalized(
            'Cette rubrique ouvrira dès que ses contenus auront été validés par le comité médical de Tuvela. En attendant, vous pouvez consulter un spécialiste.',
            'This section will open once its content has been approved by the Tuvela medical committee. Meanwhile, you can consult a specialist.',
          )}
        </p>
      </EmptyNote>
      <SpecialistButton />
      <OncologyEmergencyButton />
    </SimplePage>
  );
}
