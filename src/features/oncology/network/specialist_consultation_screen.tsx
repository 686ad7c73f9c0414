import { useQuery } from '@tanstack/react-query';
import IcOutlineHelp from '~icons/ic/outline-help';
import IcOutlineMedicalServices from '~icons/ic/outline-medical-services';
import IcRoundChevronRight from '~icons/ic/round-chevron-right';
import { usePage } from '../../../core/navigation/page_context';
import { pushView } from '../../../core/navigation/page_stack';
import { useLanguage, usePickLocalized } from '../../../core/text/language';
import { PrimaryButton } from '../../../core/ui/buttons/primary_button';
import { TextButton } from '../../../core/ui/buttons/text_button';
import { DialogFrame } from '../../../core/ui/dialogs/dialog_frame';
import { ListRow } from '../../../core/ui/lists/list_row';
import { ActingForBanner } from '../../../core/ui/pages/acting_for_banner';
import { AsyncContent } from '../../../core/ui/pages/async_content';
import { SimplePage } from '../../../core/ui/pages/simple_page';
import { useOncologyPages } from '../oncology_pages';
import { oncologySpecialtiesProvider } from './oncology_network';

/** Which kind of doctor to see, and what to do when one doesn't know. */
export function SpecialistConsultationScreen() {
  const pickLocalized = usePickLocalized();
  const pages = useOncologyPages();
  const specialties = useQuery(oncologySpecialtiesProvider(useLanguage()));
  return (
    <SimplePage
      title={pickLocalized('Consultation spécialisée', 'Specialist consultation')}
      extra={<ActingForBanner />}
    >
      <AsyncContent of={specialties}>
        {(rows) => (
          <>
            <p>
              {pickLocalized(
                'Choisissez une spécialité : seuls des médecins vérifiés par Tuvela sont proposés.',
                'Choose a specialty: only doctors verified by Tuvela are shown.',
              )}
            </p>
            {rows.length === 0 && (
              <p>
                {pickLocalized('Aucune spécialité disponible pour le moment.', 'No specialty available yet.')}
              </p>
            )}
            {rows.map(({ code, name, linked }) => (
              <ListRow
                key={code}
                leading={<IcOutlineMedicalServices />}
                tone="royal"
                title={name}
                subtitle={linked ? null : pickLocalized('Bientôt disponible', 'Coming soon')}
                trailing={<IcRoundChevronRight aria-hidden="true" />}
                onPress={() => void pages.open('/oncology/specialists', { code }, { name })}
              />
            ))}
            <ListRow
              leading={<IcOutlineHelp />}
              tone="teal"
              title={pickLocalized(
                'Je ne sais pas quel spécialiste consulter',
                "I don't know which specialist to see",
              )}
              trailing={<IcRoundChevronRight aria-hidden="true" />}
              onPress={async () => {
                if (await pushView<true>(<SpecialistOrientationDialog />, 'dialog')) void pages.book();
              }}
            />
          </>
        )}
      </AsyncContent>
    </SimplePage>
  );
}

/** Closes with true for who wants to see a doctor first. */
function SpecialistOrientationDialog() {
  const pickLocalized = usePickLocalized();
  const page = usePage();
  return (
    <DialogFrame
      title={pickLocalized('Commencez par votre médecin', 'Start with your doctor')}
      actions={
        <>
          <TextButton label={pickLocalized('Fermer', 'Close')} onPress={() => page.close()} />
          <PrimaryButton
            label={pickLocalized('Prendre rendez-vous', 'Book an appointment')}
            onPress={() => page.close(true)}
          />
        </>
      }
    >
      <p>
        {pickLocalized(
          "Le guide d'orientation vers la bonne spécialité est en cours de validation par le comité médical. En attendant, votre médecin traitant ou un médecin généraliste peut vous orienter.",
          'The guide to the right specialty is under review by the medical committee. Meanwhile, your regular doctor or a general practitioner can refer you.',
        )}
      </p>
    </DialogFrame>
  );
}
