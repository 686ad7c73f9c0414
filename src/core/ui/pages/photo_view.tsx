import { useLayoutEffect, useRef, useState } from 'react';
import { usePickLocalized } from '../../text/language';
import { usePictureAddress } from '../fields/picture_address';
import { AppTopBar } from './app_top_bar';
import styles from './photo_view.module.css';

/** One photo as large as the screen; a tap brings its middle closer, two fingers any part of it. */
export function PhotoView({ photo, title }: { photo: Blob; title: string }) {
  const pickLocalized = usePickLocalized();
  const address = usePictureAddress(photo);
  const [isClose, setClose] = useState(false);
  const room = useRef<HTMLElement>(null);
  // biome-ignore lint/correctness/useExhaustiveDependencies: there is something to scroll once it is large
  useLayoutEffect(() => {
    const { scrollWidth = 0, clientWidth = 0, scrollHeight = 0, clientHeight = 0 } = room.current ?? {};
    room.current?.scrollTo((scrollWidth - clientWidth) / 2, (scrollHeight - clientHeight) / 2);
  }, [isClose]);
  return (
    <div className={styles.view}>
      <AppTopBar title={title} />
      <main ref={room} className={styles.room}>
        {address && (
          <button
            type="button"
            className={styles.picture}
            aria-label={pickLocalized('Agrandir', 'Enlarge')}
            aria-pressed={isClose}
            onClick={() => setClose(!isClose)}
          >
            <img src={address} alt="" />
          </button>
        )}
      </main>
    </div>
  );
}
