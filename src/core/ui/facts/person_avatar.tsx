import { useQuery } from '@tanstack/react-query';
import { useRef, useState } from 'react';
import { profilePhotoProvider } from '../../offline/profile_photos';
import { type Tone, toneStyle } from '../../text/tone';
import { usePictureAddress } from '../fields/picture_address';
import styles from './person_avatar.module.css';
import { useIsNear } from './use_is_near';

interface PersonAvatarProps {
  /** In the bucket "profile-photos". */
  photoPath: string | null | undefined;
  /** Stand there as long as no photo does; see `nameInitials`. */
  initials: string;
  /** In pixels, without the ring around the picture. */
  radius: number;
  tone?: Tone;
}

/** The round picture of a person, beside her name. */
export const PersonAvatar = ({ photoPath, initials, radius, tone }: PersonAvatarProps) => (
  <span
    className={tone ? styles.toned : styles.avatar}
    style={{ ...(tone && toneStyle(tone)), fontSize: radius }}
    aria-hidden="true"
  >
    <span className={styles.initials}>{initials}</span>
    {photoPath && <Photo key={photoPath} path={photoPath} />}
  </span>
);

function Photo({ path }: { path: string }) {
  const place = useRef<HTMLImageElement>(null);
  const isNear = useIsNear(place);
  const { data: photo = null } = useQuery({ ...profilePhotoProvider(path), enabled: isNear });
  const address = usePictureAddress(photo);
  const [shown, setShown] = useState<string | null>(null);
  return (
    <img
      ref={place}
      className={address && shown === address ? styles.photo : styles.coming}
      src={address ?? undefined}
      alt=""
      decoding="async"
      onLoad={() => setShown(address)}
      onError={() => setShown(null)}
    />
  );
}
