import { withTimeLimit } from './time_limit';

/** In degrees. */
export interface Position {
  latitude: number;
  longitude: number;
}

/** How long somebody in danger waits for her position, the phone's question included. */
const longestWait = 8_000;
/** How long a position counts. */
const freshFor = 30_000;
/** Indoors satellites take far longer than this; what the phone knows from its network is near enough to find help. */
const patienceForBest = 2_500;
/** How old such a rough position may be. */
const roughFor = 120_000;

let latest: { position: Position; foundAt: number } | null = null;
/** The search that goes on; several wait for the same one. */
let search: Promise<Position | null> | null = null;

const askPhone = (enableHighAccuracy: boolean, maximumAge: number): Promise<Position> =>
  new Promise((resolve, reject) => {
    navigator.geolocation.getCurrentPosition(
      ({ coords: { latitude, longitude } }) => resolve({ latitude, longitude }),
      reject,
      { enableHighAccuracy, maximumAge, timeout: freshFor },
    );
  });

function remember(position: Position): Position {
  latest = { position, foundAt: Date.now() };
  return position;
}

async function findPosition(): Promise<Position | null> {
  if (!('geolocation' in navigator)) return null;
  const best = askPhone(true, freshFor).then(remember);
  const either = Promise.any([best, askPhone(false, roughFor)]);
  either.catch(() => {});
  return withTimeLimit(best, patienceForBest)
    .catch(() => either.then(remember))
    .catch(() => null);
}

function startSearch(): Promise<Position | null> {
  search ??= findPosition().finally(() => {
    search = null;
  });
  return search;
}

/** Where the phone is; null when it isn't allowed to tell, or doesn't know soon enough. */
export async function bestCurrentPosition(): Promise<Position | null> {
  if (latest && Math.abs(Date.now() - latest.foundAt) < freshFor) return latest.position;
  return withTimeLimit(startSearch(), longestWait).catch(() => null);
}

/** Keeps a position ready where the phone needn't ask for it. Answers what ends that. */
export function keepPositionReady(): () => void {
  const look = async () => {
    const permission = await navigator.permissions?.query({ name: 'geolocation' }).catch(() => null);
    if (permission?.state === 'granted' && !isEnded) await startSearch();
  };
  let isEnded = false;
  void look();
  const timer = setInterval(look, freshFor / 2);
  return () => {
    isEnded = true;
    clearInterval(timer);
  };
}
