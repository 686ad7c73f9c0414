import { useQuery, useQueryClient } from '@tanstack/react-query';
import { useEffect } from 'react';
import { showErrorSnack } from '../../../../core/navigation/snack';
import { usePickLocalized } from '../../../../core/text/language';
import { UnsentPicture } from '../../../../core/ui/facts/unsent_picture';
import { Expandable } from '../../../../core/ui/lists/expandable';
import { PictureOutbox, pictureSendingProvider, waitingPicturesProvider } from './picture_outbox';
import styles from './waiting_pictures.module.css';

/** The pictures that haven't arrived yet, above the field in which one writes; nothing when all have. */
export function WaitingPictures({ conversationId }: { conversationId: string }) {
  const pickLocalized = usePickLocalized();
  const holders = useQueryClient();
  const { data = [] } = useQuery(waitingPicturesProvider(conversationId));
  const sending = pictureSendingProvider();
  const failures = PictureOutbox.failures();
  useEffect(
    () => PictureOutbox.onChange(() => holders.invalidateQueries(waitingPicturesProvider(conversationId))),
    [holders, conversationId],
  );
  const rows = data.map((picture) => {
    const { client_id: id, file } = picture;
    const isOnItsWay = sending.id === id;
    return (
      <div key={id} className={styles.row}>
        <UnsentPicture
          picture={file}
          share={isOnItsWay ? sending.share : null}
          failure={isOnItsWay ? null : PictureOutbox.failureOf(picture, failures)}
          onRetry={() => PictureOutbox.retry(({ client_id }) => client_id === id).catch(showErrorSnack)}
          onRemove={() => PictureOutbox.discard(id).catch(showErrorSnack)}
        />
      </div>
    );
  });
  if (rows.length < 2) return rows;
  // Several would leave no room to read and write.
  return (
    <div className={styles.folded}>
      <Expandable
        title={pickLocalized(`${rows.length} images en attente`, `${rows.length} pictures waiting`)}
        subtitle={
          data.some(({ rejected_code }) => rejected_code)
            ? pickLocalized('Une image a été refusée : voyez pourquoi.', 'A picture was refused: see why.')
            : undefined
        }
      >
        <div className={styles.rows}>{rows}</div>
      </Expandable>
    </div>
  );
}
