import type { ComponentProps } from 'react';
import { PersonAvatar } from '../../../core/ui/facts/person_avatar';
import { PresenceDot } from '../../../core/ui/facts/presence_dot';
import styles from './presence_avatar.module.css';

interface PresenceAvatarProps extends ComponentProps<typeof PersonAvatar> {
  /** Whether the person can be called now; nothing is shown when nobody knows. */
  isAvailable: boolean | null | undefined;
}

export const PresenceAvatar = ({ isAvailable, ...avatar }: PresenceAvatarProps) => (
  <span className={styles.avatar}>
    <PersonAvatar {...avatar} />
    {typeof isAvailable === 'boolean' && (
      <span className={styles.dot}>
        <PresenceDot available={isAvailable} size={14} />
      </span>
    )}
  </span>
);
