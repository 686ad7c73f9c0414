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

interface Entry {
  step: number;
  visit: string;
}

const readEntry = (): Partial<Entry> => (history.state as Partial<Entry> | null) ?? {};

let visit: string | null = null;

/**
 * Names this opening of the application. It stays the same when the page loads again, also when a phone short of
 * memory had closed the browser behind the camera; a new tab and a new start have another one.
 */
export function currentVisit(): string {
  visit ??= readEntry().visit ?? window.navigation?.currentEntry?.key ?? crypto.randomUUID();
  return visit;
}

const readStep = (): number | null => readEntry().step ?? null;
const entry = (step: number): Entry => ({ step, visit: currentVisit() });
const addressOf = (location: string): string => `#${location}`;

/**
 * How many entries of this visit lie below. Where a page loads again in the same moment as it takes a step, the browser
 * keeps the step's own account and loses its entry: whoever goes back by that account leaves the application.
 */
function countEntriesBelow(): number {
  const entries = window.navigation?.entries() ?? [];
  const first = entries.findIndex(({ key }) => key === currentVisit());
  return first === -1 ? (readStep() ?? 0) : (window.navigation.currentEntry?.index ?? first) - first;
}

/**
 * Goes to the entry itself, as the browser may count from another place after such a moment. Fails where the browser
 * doesn't get there, and not before it has given up: a phone that is busy takes its time.
 */
function goBackBy(steps: number): Promise<unknown> {
  const entries = window.navigation?.entries() ?? [];
  const target = entries[(window.navigation?.currentEntry?.index ?? 0) - steps];
  if (target) return Promise.resolve(window.navigation.traverseTo(target.key).committed);
  history.go(-steps);
  return new Promise((_, giveUp) => setTimeout(giveUp, 1000));
}

export function followBrowserHistory({ onBack, onOpen }: Listener): BrowserHistory {
  let wanted: { steps: number; location: string } | null = null;
  let here = countEntriesBelow();
  /** The way back that the browser is on. */
  let travelling: Promise<unknown> | undefined;
  /** What somebody has opened while the browser was still going back. */
  let openedMeanwhile: string | null = null;

  const location = () => {
    const text = window.location.hash.slice(1);
    return text.startsWith('/') ? text : '/';
  };

  function write() {
    if (!wanted || travelling !== undefined) return;
    const { steps, location: shown } = wanted;
    if (steps < here) {
      // The answer arrives as a popstate event.
      const way = goBackBy(here - steps);
      travelling = way;
      way.catch(() => {
        if (travelling === way) arrive(steps);
      });
      return;
    }
    while (here < steps) {
      here += 1;
      history.pushState(entry(here), '', addressOf(shown));
    }
    if (location() !== shown || readStep() !== here) history.replaceState(entry(here), '', addressOf(shown));
  }

  function arrive(step: number) {
    travelling = undefined;
    here = step;
    const opened = openedMeanwhile;
    openedMeanwhile = null;
    if (opened == null) write();
    else onOpen(opened);
  }

  // Only what somebody has just opened has no step yet.
  if (readStep() == null) history.replaceState(entry(here), '');

  window.addEventListener('popstate', () => {
    const step = readStep();
    if (travelling !== undefined) {
      if (step == null) openedMeanwhile = location();
      else arrive(step);
      return;
    }
    if (step == null) {
      here += 1;
      history.replaceState(entry(here), '');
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
