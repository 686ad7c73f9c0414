import { useEffect, useState } from 'react';
import IcOutlineCloudOff from '~icons/ic/outline-cloud-off';
import IcOutlineCloudUpload from '~icons/ic/outline-cloud-upload';
import { onResume } from '../../../core/platform/app_lifecycle';
import { onNetworkBack } from '../../../core/platform/network';
import { usePickLocalized } from '../../../core/text/language';
import { InfoNote } from '../../../core/ui/facts/info_note';
import { lookForNews } from './identity_news';
import { hasUnsentDocument, sendUnsentPhotos } from './unsent_photos';

type UnsentDocument = 'none' | 'onItsWay' | 'waiting';

/**
 * Sends what the end of the registration may have left on this phone, and finds out whether the check has got any
 * further: each time the page shows, the person comes back to it or the network returns.
 */
export function useUnsentDocument(): UnsentDocument {
  const [unsent, setUnsent] = useState<UnsentDocument>('none');
  useEffect(() => {
    let isShowing = true;
    const goOn = async () => {
      if (await hasUnsentDocument()) setUnsent('onItsWay');
      await sendUnsentPhotos();
      setUnsent((await hasUnsentDocument()) ? 'waiting' : 'none');
      await lookForNews(() => isShowing);
    };
    const tryToGoOn = () => void goOn().catch(() => {});
    tryToGoOn();
    const stopListening = [onResume(tryToGoOn), onNetworkBack(tryToGoOn)];
    return () => {
      isShowing = false;
      for (const stop of stopListening) stop();
    };
  }, []);
  return unsent;
}

export function UnsentDocumentNote({ unsent }: { unsent: UnsentDocument }) {
  const pickLocalized = usePickLocalized();
  switch (unsent) {
    case 'none':
      return null;
    case 'onItsWay':
      return (
        <InfoNote icon={<IcOutlineCloudUpload />} tone="blue">
          {pickLocalized(
            "Votre pièce d'identité est en cours d'envoi. Sur un réseau lent, cela prend quelques minutes.",
            'Your identity document is being sent. On a slow network this takes a few minutes.',
          )}
        </InfoNote>
      );
    case 'waiting':
      return (
        <InfoNote icon={<IcOutlineCloudOff />} tone="orange">
          {pickLocalized(
            "Le réseau a manqué à la fin de votre inscription. Votre pièce est prête sur ce téléphone : il ne reste qu'à l'envoyer.",
            'The network was lost at the end of your registration. Your document is ready on this phone: it only has to be sent.',
          )}
        </InfoNote>
      );
  }
}
