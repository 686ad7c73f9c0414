import IcRoundDelete from '~icons/ic/round-delete';
import { toAppError } from '../../errors/app_error';
import { useLanguage, usePickLocalized } from '../../text/language';
import { IconButton } from '../buttons/icon_button';
import { TextButton } from '../buttons/text_button';
import { usePictureAddress } from '../fields/picture_address';
import { Spinner } from '../pages/spinner';
import styles from './unsent_picture.module.css';
import { UploadProgress } from './upload_progress';

interface UnsentPictureProps {
  picture: Blob | null;
  /** How much of it has been sent, from 0 to 1, if that is known. */
  share: number | null;
  /** Why it hasn't been sent; null while it is on its way. */
  failure: unknown;
  /** There is none for what can't be sent again. */
  onRetry?: () => void;
  onRemove: () => void;
}

/** A picture on its way, or one that stays until it is sent again or removed. */
export function UnsentPicture({ picture, share, failure, onRetry, onRemove }: UnsentPictureProps) {
  const pickLocalized = usePickLocalized();
  const language = useLanguage();
  const address = usePictureAddress(picture);
  return (
    <div className={styles.row}>
      {address && <img className={styles.picture} src={address} alt="" />}
      {failure === null ? (
        <div className={styles.state}>
          {share == null ? (
            <Spinner label={pickLocalized('Envoi…', 'Sending…')} />
          ) : (
            <UploadProgress share={share} />
          )}
        </div>
      ) : (
        <>
          <p className={styles.state} role="alert">
            {pickLocalized('Image non envoyée. ', 'Image not sent. ')}
            {toAppError(failure).messageIn(language)}
          </p>
          <IconButton
            label={pickLocalized("Supprimer l'image", 'Delete image')}
            icon={<IcRoundDelete />}
            onPress={onRemove}
          />
          {onRetry && <TextButton label={pickLocalized('Réessayer', 'Try again')} onPress={onRetry} />}
        </>
      )}
    </div>
  );
}
