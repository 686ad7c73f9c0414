import { pushView } from '../../../../core/navigation/page_stack';
import { usePickLocalized } from '../../../../core/text/language';
import { SavingFrame } from '../../../../core/ui/dialogs/saving_frame';
import { usePictureAddress } from '../../../../core/ui/fields/picture_address';
import styles from './picture_before_sending.module.css';

interface PictureBeforeSendingProps {
  picture: Blob;
  send: () => Promise<unknown>;
}

/** A tap in the gallery may have met the wrong picture, and nothing takes one back that somebody has seen. */
export const showBeforeSending = (picture: Blob, send: () => Promise<unknown>): Promise<unknown> =>
  pushView(<PictureBeforeSending picture={picture} send={send} />, 'dialog');

function PictureBeforeSending({ picture, send }: PictureBeforeSendingProps) {
  const pickLocalized = usePickLocalized();
  const address = usePictureAddress(picture);
  return (
    <SavingFrame
      title={pickLocalized('Envoyer cette image ?', 'Send this picture?')}
      saveLabel={pickLocalized("Envoyer l'image", 'Send the picture')}
      save={send}
    >
      {address && (
        <img
          className={styles.picture}
          src={address}
          alt={pickLocalized('Image choisie', 'Chosen picture')}
        />
      )}
    </SavingFrame>
  );
}
