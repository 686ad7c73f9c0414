import { type ReactNode, type TouchEvent, useRef, useState } from 'react';
import IcRoundRefresh from '~icons/ic/round-refresh';
import { showErrorSnack } from '../../navigation/snack';
import { usePickLocalized } from '../../text/language';
import pageStyles from './page_body.module.css';
import styles from './refreshable_list.module.css';
import { Spinner } from './spinner';

interface RefreshableListProps {
  onRefresh: () => Promise<unknown>;
  /** The page has two columns on a large screen. */
  wide?: boolean;
  children: ReactNode;
}

/** How far the list must be pulled down, in pixels. */
const farEnough = 72;

/** Scrolls like a page's body; pulled down at its top, or by its button, it reads everything again. */
export function RefreshableList({ onRefresh, wide, children }: RefreshableListProps) {
  const pickLocalized = usePickLocalized();
  const label = pickLocalized('Actualiser', 'Refresh');
  const [isBusy, setBusy] = useState(false);
  const scroller = useRef<HTMLElement>(null);
  const start = useRef<{ x: number; y: number } | null>(null);
  const pulled = useRef(0);

  const refresh = async () => {
    if (isBusy) return;
    setBusy(true);
    try {
      await onRefresh();
    } catch (failure) {
      showErrorSnack(failure);
    } finally {
      setBusy(false);
    }
  };

  const pull = (distance: number) => {
    pulled.current = distance;
    scroller.current?.style.setProperty('--pulled', String(Math.min(distance / farEnough, 1.2)));
  };

  const begin = ({ touches }: TouchEvent) => {
    const finger = touches[0];
    const isAtTop = scroller.current?.scrollTop === 0 && touches.length === 1;
    start.current = finger && isAtTop && !isBusy ? { x: finger.clientX, y: finger.clientY } : null;
  };

  const move = ({ touches }: TouchEvent) => {
    const finger = touches[0];
    if (!start.current || !finger) return;
    const down = finger.clientY - start.current.y;
    const aside = Math.abs(finger.clientX - start.current.x);
    // Whoever scrolls or swipes first doesn't mean to refresh.
    if (pulled.current === 0 && (down < 0 || aside > down)) start.current = null;
    else pull(Math.max(0, down / 2));
  };

  const end = () => {
    if (pulled.current >= farEnough) void refresh();
    start.current = null;
    pull(0);
  };

  return (
    <main
      ref={scroller}
      className={pageStyles.scroller}
      onTouchStart={begin}
      onTouchMove={move}
      onTouchEnd={end}
      onTouchCancel={() => {
        pull(0);
        end();
      }}
    >
      <div className={isBusy ? styles.busy : styles.mark} aria-hidden="true">
        {isBusy ? <Spinner /> : <IcRoundRefresh />}
      </div>
      <div className={styles.corner} data-wide={wide}>
        <button
          type="button"
          className={styles.button}
          aria-label={label}
          title={label}
          aria-disabled={isBusy || undefined}
          aria-busy={isBusy || undefined}
          onClick={refresh}
        >
          <IcRoundRefresh />
        </button>
      </div>
      {children}
    </main>
  );
}
