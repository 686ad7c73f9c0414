import IcRoundNoPhotography from '~icons/ic/round-no-photography';
import { usePickLocalized } from '../../core/text/language';
import { InfoNote } from '../../core/ui/facts/info_note';

/** Says that the phone's camera has taken the page, and the photo with it. */
export function LostPhotoNote() {
  const pickLocalized = usePickLocalized();
  return (
    <InfoNote icon={<IcRoundNoPhotography />} tone="orange">
      {pickLocalized(
        "Le téléphone a fermé Tuvela pendant la prise de vue : la photo n'est pas arrivée. Reprenez-la, l'appareil photo s'ouvrira cette fois dans Tuvela.",
        'The phone closed Tuvela while you took the photo, and it did not arrive. Take it again: this time the camera opens inside Tuvela.',
      )}
    </InfoNote>
  );
}
