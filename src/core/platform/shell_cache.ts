/**
 * The few files that open the application without a network, and those that have been opened. The service worker
 * and the pages share them.
 */
const shellCache = 'tuvela-shell';
const openedCache = 'tuvela-opened';
const shellPage = '/';
/** Files of earlier versions go after this time. */
const longestKept = 30 * 24 * 60 * 60 * 1000;
const longestWait = 4 * 60 * 1000;

const entryOf = (page: string): string | undefined => /<script[^>]+src="([^"]+)"/.exec(page)?.[1];

async function fetchShell(): Promise<Response> {
  const page = await fetch(shellPage, { cache: 'no-store' });
  if (!page.ok) throw new Error(`The application's page answered ${page.status}`);
  return page;
}

/** The entry file of a version newer than the running one; null when there is none or nobody can tell. */
export async function newerVersion(): Promise<string | null> {
  try {
    const newest = entryOf(await (await fetchShell()).text());
    const running = document.querySelector('script[type="module"][src]')?.getAttribute('src');
    return newest === undefined || newest === running ? null : newest;
  } catch {
    return null;
  }
}

/** Stores the newest page. The files that it names come first, so that it never stands without them. */
export async function storeShell(): Promise<void> {
  const page = await fetchShell();
  const text = await page.clone().text();
  const stored = await readStoredShell();
  if (stored && (await stored.text()) === text) return;
  await keepOpened([...text.matchAll(/(?:src|href)="(\/[^"]+\.\w+)"/g)].map((match) => match[1] ?? ''));
  await (await caches.open(shellCache)).put(shellPage, page);
  await dropOldFiles();
}

export async function readStoredShell(): Promise<Response | undefined> {
  return (await caches.open(shellCache)).match(shellPage);
}

/**
 * Fetches a file as soon as there is a network. A page whose file failed to come once can't ask for it again, so it
 * waits instead.
 */
async function fetchPatiently(request: Request): Promise<Response> {
  const givenUpAt = Date.now() + longestWait;
  for (let pause = 1000; ; pause = Math.min(2 * pause, 8000)) {
    try {
      return await fetch(request);
    } catch (failure) {
      if (Date.now() + pause > givenUpAt) throw failure;
      await new Promise((resolve) => setTimeout(resolve, pause));
    }
  }
}

/** Answers with the stored file, or fetches and stores it. */
export async function readOpened(request: Request): Promise<Response> {
  const opened = await caches.open(openedCache);
  const stored = await opened.match(request);
  if (stored) return stored;
  const fetched = await fetchPatiently(request);
  if (fetched.ok) await opened.put(request, fetched.clone());
  return fetched;
}

/** Stores files that have been opened before anything could store them. */
export async function keepOpened(files: string[]): Promise<void> {
  const opened = await caches.open(openedCache);
  const missing = await Promise.all(files.map(async (file) => ((await opened.match(file)) ? [] : [file])));
  await opened.addAll(missing.flat());
}

async function dropOldFiles(): Promise<void> {
  const opened = await caches.open(openedCache);
  for (const request of await opened.keys()) {
    const date = (await opened.match(request))?.headers.get('date');
    if (date && Date.now() - Date.parse(date) > longestKept) await opened.delete(request);
  }
}
