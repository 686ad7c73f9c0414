/**
 * Keeps the browser's own history as long as the number of steps that the application can go back, so that the
 * browser's back button and Android's back gesture reach the application exactly while it has an answer to them.
 */
export interface BrowserHistory {
  /** Says where the person is now and how many steps back lie below. */
  settle(steps: number, location: string): void;
  /** The location that the address names. */
  location(): string;
}

interface Listener {
  /** The person went back by that many steps. */
  onBack(steps: number): void;
  /** The person typed or reopened an address. */
  onOpen(location: string): void;
}

const addressOf = (location: string): string => `#${location}`;

export function followBrowserHistory({ onBack, onOpen }: Listener): BrowserHistory {
  let wanted: { steps: number; location: string } | null = null;
  let here = readStep() ?? 0;
  let travelling: ReturnType<typeof setTimeout> | undefined;

  function readStep(): number | null {
    const step = (history.state as { step?: unknown } | null)?.step;
    return typeof step === 'number' ? step : null;
  }

  const location = () => {
    const text = window.location.hash.slice(1);
    return text.startsWith('/') ? text : '/';
  };

  function write() {
    if (!wanted || travelling !== undefined) return;
    const { steps, location: shown } = wanted;
    if (steps < here) {
      // The answer arrives as a popstate event. It may never come when the browser has dropped entries.
      travelling = setTimeout(() => arrive(steps), 1000);
      history.go(steps - here);
      return;
    }
    while (here < steps) {
      here += 1;
      history.pushState({ step: here }, '', addressOf(shown));
    }
    if (location() !== shown || readStep() !== here)
      history.replaceState({ step: here }, '', addressOf(shown));
  }

  function arrive(step: number) {
    clearTimeout(travelling);
    travelling = undefined;
    here = step;
    write();
  }

  window.addEventListener('popstate', () => {
    const step = readStep();
    if (travelling !== undefined) return arrive(step ?? 0);
    if (step === null) {
      here += 1;
      history.replaceState({ step: here }, '');
      onOpen(location());
    } else if (step < here) {
      const steps = here - step;
      here = step;
      onBack(steps);
    } else if (step > here) {
      here = step;
      onOpen(location());
    }
  });

  return {
    settle(steps, shown) {
      wanted = { steps, location: shown };
      write();
    },
    location,
  };
}
