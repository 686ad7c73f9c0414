import { type ReactNode, useEffect, useLayoutEffect, useRef } from 'react';
import { sessionProvider } from '../../../core/account/session';
import { holdBack } from '../../../core/navigation/back_guards';
import { pageStack } from '../../../core/navigation/page_stack';
import { loadOnce, retryPageFiles } from '../../../core/platform/late_files';
import { usePickLocalized } from '../../../core/text/language';
import { Spinner } from '../../../core/ui/pages/spinner';
import { FailedStart } from '../failed_start';
import { appLock, useIsCovered } from './app_lock';
import styles from './app_lock_gate.module.css';

const lockFile = loadOnce(() => import('./lock_panel'));

async function startAppLock(): Promise<void> {
  appLock.setState({ failure: null });
  try {
    const { LockPanel, keepAppLock } = await lockFile();
    appLock.setState({ Panel: LockPanel });
    await keepAppLock();
  } catch (failure) {
    appLock.setState({ failure });
  }
}

/** Covers all that is open until the person has shown that the phone is in her own hand. */
export function AppLockGate({ children }: { children: ReactNode }) {
  const isCovered = useIsCovered();
  const hasSession = sessionProvider(({ phase }) => phase === 'registering' || phase === 'active');
  const pages = pageStack((stack) => stack.pages);
  const content = useRef<HTMLDivElement>(null);
  const cover = useRef<HTMLDialogElement>(null);

  useEffect(() => {
    if (hasSession && !appLock.getState().Panel) void startAppLock();
  }, [hasSession]);

  // A dialog keeps the browser from everything outside it, other dialogs included, as long as it came last.
  // biome-ignore lint/correctness/useExhaustiveDependencies: what opens under the cover may be a dialog too
  useLayoutEffect(() => {
    if (!isCovered) return;
    cover.current?.showModal();
    const release = holdBack();
    return () => {
      release();
      cover.current?.close();
      // What opened under the cover couldn't take the focus.
      if (document.activeElement === document.body) focusHeading(content.current);
    };
  }, [isCovered, pages]);

  return (
    <>
      <div ref={content} className={isCovered ? `${styles.content} ${styles.covered}` : styles.content}>
        {children}
      </div>
      <dialog
        ref={cover}
        className={styles.cover}
        aria-label="Tuvela"
        closedby="none"
        onCancel={(event) => event.preventDefault()}
        onClose={({ currentTarget }) => {
          // Browsers close a dialog in the end for whoever insists.
          if (isCovered && !currentTarget.open) currentTarget.showModal();
        }}
      >
        {isCovered && <Cover />}
      </dialog>
    </>
  );
}

function Cover() {
  const pickLocalized = usePickLocalized();
  const { Panel, failure } = appLock();
  if (!failure && Panel) return <Panel />;
  if (!failure) {
    return (
      <main className={styles.loading}>
        <Spinner label={pickLocalized('Chargement…', 'Loading…')} />
      </main>
    );
  }
  const retry = () => {
    retryPageFiles();
    void startAppLock();
  };
  return (
    <main className={styles.failure}>
      <FailedStart
        message={pickLocalized(
          "Le verrouillage de l'application n'a pas pu être chargé. Réessayez, ou déconnectez-vous.",
          "The app's lock could not be loaded. Try again, or sign out.",
        )}
        onRetry={retry}
      />
    </main>
  );
}

const focusHeading = (content: HTMLElement | null): void =>
  [...(content?.querySelectorAll('h1') ?? [])].find((heading) => heading.checkVisibility())?.focus();
