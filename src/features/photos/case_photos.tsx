import { useQuery } from '@tanstack/react-query';
import type { CasePhotoRow } from '../../../contract/photos';
import { pushView } from '../../core/navigation/page_stack';
import { usePickLocalized } from '../../core/text/language';
import { useFormat } from '../../core/text/use_format';
import { usePictureAddress } from '../../core/ui/fields/picture_address';
import { EmptyNote } from '../../core/ui/pages/empty_note';
import { PhotoView } from '../../core/ui/pages/photo_view';
import { Spinner } from '../../core/ui/pages/spinner';
import { casePhotoProvider } from './case_photo_file';
import styles from './case_photos.module.css';
import type { PhotoCase } from './photo_cases';
import { waitingPhotosProvider } from './photo_outbox';

/** The photos of a case that have arrived, the oldest first. */
export function CasePhotos({ of: { id, clinical_photos: photos } }: { of: PhotoCase }) {
  const pickLocalized = usePickLocalized();
  const waiting = useQuery(waitingPhotosProvider(id)).data;
  if (photos.length === 0) {
    if (waiting?.length !== 0) return null;
    return <EmptyNote>{pickLocalized("Aucune photo pour l'instant.", 'No photo yet.')}</EmptyNote>;
  }
  return (
    <>
      <div className={styles.grid}>
        {photos.map((photo) => (
          <CasePhotoThumbnail key={photo.id} {...photo} />
        ))}
      </div>
      {photos.length > 1 && (
        <p className={styles.hint}>
          {pickLocalized(
            "Touchez une photo pour l'agrandir et comparer l'évolution d'une date à l'autre.",
            'Tap a photo to enlarge it and compare changes over time.',
          )}
        </p>
      )}
    </>
  );
}

function CasePhotoThumbnail({ storage_path, taken_at }: CasePhotoRow) {
  const pickLocalized = usePickLocalized();
  const date = useFormat().date(taken_at);
  const photo = useQuery(casePhotoProvider(storage_path));
  const address = usePictureAddress(photo.data ?? null);
  const press = () => {
    if (photo.data) void pushView(<PhotoView photo={photo.data} title={date} />);
    else void photo.refetch();
  };
  return (
    <button
      type="button"
      className={styles.tile}
      aria-label={pickLocalized(`Photo du ${date}`, `Photo of ${date}`)}
      aria-busy={photo.isFetching || undefined}
      onClick={press}
    >
      {address && <img className={styles.photo} src={address} alt="" />}
      {!address && (photo.isFetching ? <Spinner /> : pickLocalized('Réessayer', 'Try again'))}
      <span className={styles.date}>{date}</span>
    </button>
  );
}
