import IcRoundDelete from '~icons/ic/round-delete';
import { toAppError } from '../../../../core/errors/app_error';
import { useLanguage, usePickLocalized } from '../../../../core/text/language';
import { IconButton } from '../../../../core/ui/buttons/icon_button';
import { TextButton } from '../../../../core/ui/buttons/text_button';
import { UploadProgress } from '../../../../core/ui/facts/upload_progress';
import { usePictureAddress } from '../../../../core/ui/fields/picture_address';
import { Spinner } from '../../../../core/ui/pages/spinner';
import styles from './picture_row.module.css';
import type { PictureSending } from './use_picture_message';

/** The picture that is on its way, above the field in which one writes; nothing while there is none. */
export function PictureRow({ of: { attempt, sendAgain, remove } }: { of: PictureSending }) {
  const pickLocalized = usePickLocalized();
  const language = useLanguage();
  const address = usePictureAddress(attempt?.message?.file ?? null);
  if (!attempt) return null;
  const { message, share, failure } = attempt;
  return (
    <div className={styles.row}>
      {address && <img className={styles.picture} src={address} alt="" />}
      {failure === null ? (
        <div className={styles.state}>
          {share === null ? (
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
            onPress={remove}
          />
          {message && <TextButton label={pickLocalized('Réessayer', 'Try again')} onPress={sendAgain} />}
        </>
      )}
    </div>
  );
}
