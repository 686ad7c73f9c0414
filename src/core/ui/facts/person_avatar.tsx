import { useQuery } from '@tanstack/react-query';
import { useState } from 'react';
import { profilePhotoLinkProvider } from '../../backend/profile_photo_link';
import { type Tone, toneStyle } from '../../text/tone';
import styles from './person_avatar.module.css';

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
  const { data: link } = useQuery(profilePhotoLinkProvider(path));
  const [shown, setShown] = useState<string | null>(null);
  if (!link) return null;
  return (
    <img
      className={shown === link ? styles.photo : styles.coming}
      src={link}
      alt=""
      loading="lazy"
      decoding="async"
      onLoad={() => setShown(link)}
      onError={() => setShown(null)}
    />
  );
}
