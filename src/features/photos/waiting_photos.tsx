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
  useEffect(() => {
    const stopListening = PhotoOutbox.onChange(() => holders.invalidateQueries(waitingPhotosProvider(id)));
    PhotoOutbox.flush().catch(showErrorSnack);
    return stopListening;
  }, [holders, id]);
  return data
    .filter(({ path }) => !clinical_photos.some(({ storage_path }) => storage_path === path))
    .map((photo) => (
      <Card key={photo.path}>
        <UnsentPicture
          picture={photo.file}
          share={sending.path === photo.path ? sending.share : null}
          failure={sending.failures[photo.path] ?? null}
          onRetry={() => PhotoOutbox.flush().catch(showErrorSnack)}
          onRemove={() => PhotoOutbox.discard(photo).catch(showErrorSnack)}
        />
      </Card>
    ));
}
