/**
 * What somebody has chosen in a notification, maybe while the application was closed. The service worker keeps it for
 * the page that does it with the person's session, which only pages have. An address can't ask for it: any link could.
 */
const store = 'tuvela-chosen';

interface Kept {
  value: unknown;
  at: number;
}

export async function keepForPage(address: string, value: unknown): Promise<void> {
  const kept: Kept = { value, at: Date.now() };
  await (await caches.open(store)).put(address, Response.json(kept));
}

/** Everything below the address that is younger than the given time; what is older goes. */
export async function readKeptForPage<Value>(address: string, longestKept: number): Promise<Value[]> {
  const chosen = await caches.open(store);
  const values: Value[] = [];
  for (const request of await chosen.keys()) {
    if (!new URL(request.url).pathname.startsWith(address)) continue;
    const reply = await chosen.match(request);
    const kept: Kept | null = reply ? await reply.json() : null;
    if (kept && Math.abs(Date.now() - kept.at) < longestKept) values.push(kept.value as Value);
    else await chosen.delete(request);
  }
  return values;
}

/** False when it had gone already: of two pages only one does what was chosen. */
export const forgetKeptForPage = async (address: string): Promise<boolean> =>
  (await caches.open(store)).delete(address);

export const forgetAllKeptForPage = async (): Promise<boolean> => caches.delete(store);
