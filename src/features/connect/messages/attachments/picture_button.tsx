import { useMutation } from '@tanstack/react-query';
import IcRoundImage from '~icons/ic/round-image';
import { refusalSentences } from '../../../../core/errors/refusal';
import { usePage } from '../../../../core/navigation/page_context';
import { isPageOnTop, pushView } from '../../../../core/navigation/page_stack';
import { usePickLocalized } from '../../../../core/text/language';
import { useWording } from '../../../../core/text/wording';
import { PhotoView } from '../../../../core/ui/pages/photo_view';
import { Spinner } from '../../../../core/ui/pages/spinner';
import { ConnectService } from '../connect_service';
import styles from './picture_button.module.css';
import { scanRefusals } from './scan_refusals';

const whyNotShown = refusalSentences(scanRefusals);

/** A picture in its bubble. It is fetched when somebody wants to see it, as data is dear. */
export function PictureButton({ messageId }: { messageId: string }) {
  const page = usePage();
  const pickLocalized = usePickLocalized();
  const text = useWording();
  const opening = useMutation({
    mutationFn: () => ConnectService.fetchPicture(messageId),
    onSuccess(photo) {
      if (photo && isPageOnTop(page)) void pushView(<PhotoView photo={photo} title="Image" />);
    },
  });
  return (
    <>
      <button
        type="button"
        className={styles.picture}
        aria-busy={opening.isPending}
        onClick={() => !opening.isPending && opening.mutate()}
      >
        {opening.isPending ? <Spinner /> : <IcRoundImage aria-hidden="true" />}
        {pickLocalized('Pièce jointe', 'Attachment')}
      </button>
      {opening.isError && (
        <p role="alert" className={styles.failure}>
          {text(whyNotShown(opening.error))}
        </p>
      )}
    </>
  );
}
