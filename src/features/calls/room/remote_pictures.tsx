import { usePickLocalized } from '../../../core/text/language';
import { CallPicture, type PictureTrack } from './call_picture';
import styles from './remote_pictures.module.css';

const mostPictures = 8;

/** One fills the room; several stand in two columns. */
export function RemotePictures({ tracks }: { tracks: PictureTrack[] }) {
  const pickLocalized = usePickLocalized();
  const label = pickLocalized("Image de l'autre personne", "The other person's picture");
  const [first] = tracks;
  if (!first) return null;
  if (tracks.length === 1) return <CallPicture track={first} label={label} />;
  return (
    <div className={styles.grid}>
      {tracks.slice(0, mostPictures).map((track, index) => (
        <div key={index} className={styles.tile}>
          <CallPicture track={track} label={`${label} ${index + 1}`} />
        </div>
      ))}
    </div>
  );
}
