import { useQuery, useQueryClient } from '@tanstack/react-query';
import { useEffect } from 'react';
import { showErrorSnack } from '../../core/navigation/snack';
import { UnsentPicture } from '../../core/ui/facts/unsent_picture';
import { Card } from '../../core/ui/lists/card';
import type { PhotoCase } from './photo_cases';
import { PhotoOutbox, photoSendingProvider, waitingPhotosProvider } from './photo_outbox';

/** The photos of a case that haven't arrived yet; nothing when all have. */
export function WaitingPhotos({ of: { id, clinical_photos } }: { of: PhotoCase }) {
  const holders = useQueryClient();
  const { data = [] } = useQuery(waitingPhotosProvider(id));
  const sending = photoSendingProvider();
  const failures = PhotoOutbox.failures();
  useEffect(() => {
    const stopListening = PhotoOutbox.onChange(() => holders.invalidateQueries(waitingPhotosProvider(id)));
    PhotoOutbox.flush().catch(showErrorSnack);
    return stopListening;
  }, [holders, id]);
  return data
    .filter(({ path }) => !clinical_photos.some(({ storage_path }) => storage_path === path))
    .map((photo) => {
      const share = sending.path === photo.path ? sending.share : null;
      return (
        <Card key={photo.path}>
          <UnsentPicture
            picture={photo.file}
            share={share}
            failure={share == null ? PhotoOutbox.failureOf(photo, failures) : null}
            onRetry={() => PhotoOutbox.retry(({ path }) => path === photo.path).catch(showErrorSnack)}
            onRemove={() => PhotoOutbox.discard(photo.path).catch(showErrorSnack)}
          />
        </Card>
      );
    });
}
