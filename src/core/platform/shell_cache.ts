import { isOffline, tellFileIsWaiting } from './network';

/**
 * The few files that open the application without a network, and those that have been opened. The service worker
 * and the pages share them.
 */
const shellCache = 'tuvela-shell';
const openedCache = 'tuvela-opened';
const shellPage = '/';
/** Written by the build: all files whose names change with their contents. */
const fileList = '/files.json';
/** Files of earlier versions go after this time. */
const longestKept = 30 * 24 * 60 * 60 * 1000;
const longestWait = 4 * 60 * 1000;

/** The page's policy names the hash of the list of all its files, which no two versions share. */
const versionOf = (page: string): string | undefined => /'sha256-([^']+)'/.exec(page)?.[1];

async function fetchShell(): Promise<Response> {
  const page = await fetch(shellPage, { cache: 'no-cache' });
  if (!page.ok) throw new Error(`The application's page answered ${page.status}`);
  return page;
}

/**
 * Many hosts answer with the application's page for a file that they don't have, as during an upload. What doesn't call
 * itself a script or styles would be refused each time that it is opened.
 */
function isFile({ ok, url, headers }: Response): boolean {
  const type = headers.get('content-type') ?? '';
  if (url.endsWith('.js')) return ok && type.includes('javascript');
  return ok && (url.endsWith('.css') ? type.startsWith('text/css') : !type.startsWith('text/html'));
}

/** Names a version newer than the running one; null when there is none or nobody can tell. */
export async function newerVersion(): Promise<string | null> {
  try {
    const newest = versionOf(await (await fetchShell()).text());
    return newest === undefined || newest === versionOf(document.head.innerHTML) ? null : newest;
  } catch {
    return null;
  }
}

/**
 * Stores the newest page. Its files come first, and with them the new form of what has been opened, so that a new
 * version never stands there without what is needed when there is no network.
 */
export async function storeShell(): Promise<void> {
  const page = await fetchShell();
  const text = await page.clone().text();
  // Where somebody has to sign in to a network first, that answers for every address.
  if (!versionOf(text)) throw new Error("That isn't the application's page");
  const stored = await readStoredShell();
  if (stored && (await stored.text()) === text) return;
  const files = [...text.matchAll(/(?:src|href)="(\/assets\/[^"]+)"/g)].map((match) => match[1] ?? '');
  if (stored) files.push(...(await newFormsOfOpened()));
  await keepOpened(files);
  await (await caches.open(shellCache)).put(shellPage, page);
  await dropOldFiles(new Set(files));
}

/** What stays of a file's name when its contents change. */
const lastingName = (file: string): string => file.replace(/-[\w-]{8}(?=\.\w+$)/, '');

async function newFormsOfOpened(): Promise<string[]> {
  const names = new Set((await listOpened()).map(lastingName));
  const files: string[] = await (await fetch(fileList, { cache: 'no-cache' })).json();
  return files.filter((file) => names.has(lastingName(file)));
}

async function listOpened(): Promise<string[]> {
  const opened = await (await caches.open(openedCache)).keys();
  return opened.map(({ url }) => new URL(url).pathname);
}

export async function readStoredShell(): Promise<Response | undefined> {
  return (await caches.open(shellCache)).match(shellPage);
}

/**
 * Fetches a file as soon as there is a network. A page whose file failed to come once can't ask for it again, so it
 * waits instead. A browser lets nobody work on one request for long; sent to the same address, it begins anew.
 */
async function fetchPatiently(request: Request): Promise<Response> {
  const leftAt = Date.now() + longestWait;
  for (let pause = 1000; Date.now() < leftAt; pause = isOffline() ? 1000 : Math.min(2 * pause, 8000)) {
    try {
      return await fetch(request);
    } catch {
      tellFileIsWaiting();
      await new Promise((resolve) => setTimeout(resolve, pause));
    }
  }
  return Response.redirect(request.url);
}

/** Answers with the stored file, or fetches and stores it. */
export async function readOpened(request: Request): Promise<Response> {
  const opened = await caches.open(openedCache);
  const stored = await opened.match(request);
  if (stored) return stored;
  const fetched = await fetchPatiently(request);
  // A phone without room for it shows it all the same.
  if (isFile(fetched)) await opened.put(request, fetched.clone()).catch(() => {});
  return fetched;
}

/** Whether the phone holds all of them already. */
export async function areOpened(files: string[]): Promise<boolean> {
  const opened = await listOpened();
  return files.every((file) => opened.includes(file));
}

/** Stores files that nothing has stored yet, each by itself: what a bad line has brought needn't come again. */
export async function keepOpened(files: string[]): Promise<void> {
  const opened = await caches.open(openedCache);
  const keep = async (file: string) => {
    // Nobody waits for these; what a page asks for goes first.
    if (await opened.match(file)) return;
    const fetched = await fetch(file, { priority: 'low' });
    if (!isFile(fetched)) throw new Error(`${file} can't be had`);
    await opened.put(file, fetched);
  };
  await Promise.all(files.map(keep));
}

async function dropOldFiles(current: Set<string>): Promise<void> {
  const opened = await caches.open(openedCache);
  for (const file of await listOpened()) {
    const date = (await opened.match(file))?.headers.get('date');
    const isOld = date && Date.now() - Date.parse(date) > longestKept;
    if (isOld && !current.has(file)) await opened.delete(file);
  }
}
