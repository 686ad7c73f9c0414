import type { Page } from '@playwright/test';

/** The names of everything that lies on the phone; nobody can read more than that. */
export const namesOnPhone = (page: Page): Promise<string[]> =>
  page.evaluate(async () => {
    const settle = <Result>(request: IDBRequest<Result>) =>
      new Promise<Result>((resolve) => {
        request.onsuccess = () => resolve(request.result);
      });
    // Opening a database that isn't there would make an empty one, which the application couldn't use.
    const databases = (await indexedDB.databases()).map(({ name }) => name);
    const keysOf = async (database: string, store: string) => {
      if (!databases.includes(database)) return [];
      const opened = await settle(indexedDB.open(database));
      const keys = await settle(opened.transaction(store).objectStore(store).getAllKeys());
      opened.close();
      return keys;
    };
    return [...(await keysOf('tuvela-secure', 'values')), ...(await keysOf('tuvela_pending', 'files'))].map(
      String,
    );
  });
