import { useEffect, useState } from 'react';
import IcRoundNoPhotography from '~icons/ic/round-no-photography';
import { forgetLostPhoto, isPhotoLostHere } from '../../platform/picture_picker';
import { usePickLocalized } from '../../text/language';
import { InfoNote } from '../facts/info_note';

/**
 * Whether the phone's camera has just cost this page its photo: a phone short of memory gives up the page behind it.
 * The second answer is for when there is another one.
 */
export function useLostPhoto(): [isLost: boolean, forget: () => void] {
  const [isLost, setLost] = useState(isPhotoLostHere);
  useEffect(() => {
    if (isLost) forgetLostPhoto();
  }, [isLost]);
  return [isLost, () => setLost(false)];
}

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
