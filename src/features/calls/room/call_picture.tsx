import { useEffect, useRef } from 'react';
import styles from './call_picture.module.css';

/** What a picture needs of a track of the client. */
export interface PictureTrack {
  attach(element: HTMLMediaElement): unknown;
  detach(element: HTMLMediaElement): unknown;
}

interface CallPictureProps {
  track: PictureTrack;
  /** Read out. */
  label: string;
  /** As in a mirror, for one's own face. */
  isMirrored?: boolean;
  /** Shows all of it, with empty edges. */
  isWhole?: boolean;
}

export function CallPicture({ track, label, isMirrored = false, isWhole = false }: CallPictureProps) {
  const video = useRef<HTMLVideoElement>(null);
  useEffect(() => {
    const element = video.current;
    if (!element) return;
    track.attach(element);
    return () => void track.detach(element);
  }, [track]);
  return (
    // The sound comes by another way.
    <video
      ref={video}
      className={styles.picture}
      data-mirrored={isMirrored}
      data-whole={isWhole}
      aria-label={label}
      autoPlay
      playsInline
      muted
    />
  );
}
