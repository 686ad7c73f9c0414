import { AppError } from '../errors/app_error';

/** Runs one request on one store of a database and waits until its result is safe on the phone. */
export type AskStore<Store extends string> = <Result>(
  store: Store,
  mode: IDBTransactionMode,
  ask: (objects: IDBObjectStore) => IDBRequest<Result>,
) => Promise<Result>;

const isStorageFull = (failure: unknown) =>
  failure instanceof DOMException && failure.name === 'QuotaExceededError';

let hasAskedToKeep = false;

/** Without this, a phone that runs out of room may throw the data away unasked. */
function askToKeep(): void {
  if (hasAskedToKeep) return;
  hasAskedToKeep = true;
  void navigator.storage?.persist?.().catch(() => {});
}

/** A database of the browser whose stores hold values under names. */
export function namedStores<Store extends string>(
  database: string,
  stores: readonly Store[],
): AskStore<Store> {
  let opened: Promise<IDBDatabase> | null = null;

  const open = () => {
    opened ??= new Promise<IDBDatabase>((resolve, reject) => {
      const request = indexedDB.open(database, 1);
      request.onupgradeneeded = () => {
        for (const store of stores) request.result.createObjectStore(store);
      };
      request.onsuccess = () => {
        // The browser may close it by itself, for instance when the person clears the site's data.
        request.result.onclose = () => {
          opened = null;
        };
        resolve(request.result);
      };
      request.onerror = () => reject(request.error);
    }).catch((failure) => {
      opened = null;
      throw failure;
    });
    return opened;
  };

  return async (store, mode, ask) => {
    if (mode === 'readwrite') askToKeep();
    const connection = await open();
    return new Promise((resolve, reject) => {
      const transaction = connection.transaction(store, mode, { durability: 'strict' });
      const request = ask(transaction.objectStore(store));
      transaction.oncomplete = () => resolve(request.result);
      transaction.onabort = () => {
        const failure = transaction.error ?? request.error;
        reject(isStorageFull(failure) ? new AppError('phoneFull', failure) : failure);
      };
    });
  };
}
