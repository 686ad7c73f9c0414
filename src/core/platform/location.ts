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

let latest: { position: Position; foundAt: number } | null = null;
/** The search that goes on; several wait for the same one. */
let search: Promise<Position | null> | null = null;

const findPosition = (): Promise<Position | null> =>
  new Promise((resolve) => {
    if (!('geolocation' in navigator)) return resolve(null);
    navigator.geolocation.getCurrentPosition(
      ({ coords: { latitude, longitude } }) => {
        latest = { position: { latitude, longitude }, foundAt: Date.now() };
        resolve(latest.position);
      },
      () => resolve(null),
      { enableHighAccuracy: true, maximumAge: freshFor, timeout: freshFor },
    );
  });

function startSearch(): Promise<Position | null> {
  search ??= findPosition().finally(() => {
    search = null;
  });
  return search;
}

/** Where the phone is; null when it isn't allowed to tell, or doesn't know soon enough. */
export async function bestCurrentPosition(): Promise<Position | null> {
  if (latest && Date.now() - latest.foundAt < freshFor) return latest.position;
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
