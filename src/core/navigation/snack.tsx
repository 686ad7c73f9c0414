import { type ReactNode, useEffect, useLayoutEffect, useState } from 'react';
import { create } from 'zustand';
import { tellFailure } from '../errors/tell_failure';
import { currentLanguage } from '../text/language';
import { wordingIn } from '../text/wording';
import styles from './snack.module.css';

interface SnackAction {
  label: string;
  onPress: () => void;
}

interface Snack {
  text: string;
  action?: SnackAction;
  /** From whom it comes. */
  title?: string;
  /** It may be long, and can be read where the action leads. */
  isExcerpt?: boolean;
  icon?: ReactNode;
}

interface ShownSnack extends Snack {
  shownFor: number;
}

interface Snacks {
  shown: ShownSnack | null;
  /** What somebody else has written while this person reads what has become of her own work. */
  next: ShownSnack | null;
  hosts: readonly symbol[];
}

const snacks = create<Snacks>(() => ({ shown: null, next: null, hosts: [] }));

const hideSnack = () => snacks.setState(({ next }) => ({ shown: next, next: null }));

/** Says something for a moment at the lower edge of the screen; the next message replaces it. */
export const showSnack = (snack: Snack, shownFor = 4000): void =>
  snacks.setState(({ shown }) => {
    const asked = { ...snack, shownFor };
    return snack.title && shown && !shown.title ? { next: asked } : { shown: asked };
  });

export const showMessageSnack = (text: string, action?: SnackAction): void => showSnack({ text, action });

export function showErrorSnack(failure: unknown): void {
  void tellFailure(failure).then(({ sentence }) => showMessageSnack(wordingIn(currentLanguage(), sentence)));
}

/**
 * The place where the messages appear. An open dialog keeps everything outside itself out of reach, so that
 * each dialog has a host of its own, and the one that came last shows the message.
 */
export function SnackHost() {
  const [host] = useState(() => Symbol('snack host'));
  useLayoutEffect(() => {
    const { shown, hosts: others } = snacks.getState();
    // Whoever opens a dialog has gone on: a button about what she did before mustn't lie over those of the dialog.
    if (others.length > 0 && shown?.action && !shown.title) hideSnack();
    snacks.setState(({ hosts }) => ({ hosts: [...hosts, host] }));
    return () => snacks.setState(({ hosts }) => ({ hosts: hosts.filter((other) => other !== host) }));
  }, [host]);
  const shown = snacks((state) => (state.hosts.at(-1) === host ? state.shown : null));
  useEffect(() => {
    if (!shown) return;
    // A phone busy with a call draws late, and nobody can read or press what isn't there yet.
    let hiding: ReturnType<typeof setTimeout> | undefined;
    const drawing = requestAnimationFrame(() => {
      hiding = setTimeout(hideSnack, shown.shownFor);
    });
    return () => {
      cancelAnimationFrame(drawing);
      clearTimeout(hiding);
    };
  }, [shown]);
  return (
    <div role="status">
      {shown && (
        <div ref={raise} popover="manual" className={styles.snack}>
          {shown.icon}
          <span className={shown.title ? styles.letter : styles.text}>
            {shown.title && <b className={styles.title}>{shown.title}</b>}
            <span className={shown.isExcerpt ? styles.excerpt : undefined}>{shown.text}</span>
          </span>
          {shown.action && <ActionButton {...shown.action} />}
        </div>
      )}
    </div>
  );
}

function ActionButton({ label, onPress }: SnackAction) {
  return (
    <button
      type="button"
      className={styles.action}
      onClick={() => {
        hideSnack();
        onPress();
      }}
    >
      {label}
    </button>
  );
}

/**
 * Puts the message above everything that is open, and above the buttons that it would cover: those at the bottom of the
 * page, also of one that opens while the message shows, and those for whoever is in danger.
 */
function raise(snack: HTMLElement | null) {
  if (!snack) return;
  const bars = new Set<Element>();
  const place = () => {
    for (const bar of document.querySelectorAll('[data-bottom-bar], [data-emergency]')) {
      if (!bars.has(bar)) sizes.observe(bar);
      bars.add(bar);
    }
    const shown = [...bars].map((bar) => bar.getBoundingClientRect()).filter(({ height }) => height > 0);
    let taken = 0;
    for (const { top, bottom } of shown.sort((one, other) => other.bottom - one.bottom)) {
      if (innerHeight - bottom < taken + snack.offsetHeight + 16) taken = Math.max(taken, innerHeight - top);
    }
    // Buttons in the middle of a page may have been scrolled up to its head.
    const most = innerHeight - snack.offsetHeight - 32;
    snack.style.setProperty('--taken', `${Math.min(taken, most)}px`);
  };
  const sizes = new ResizeObserver(place);
  const pages = new MutationObserver(place);
  snack.showPopover();
  place();
  pages.observe(document.body, { childList: true, subtree: true });
  return () => {
    sizes.disconnect();
    pages.disconnect();
  };
}
