import type { Page } from '@playwright/test';

/** What somebody finds who copies the files from the phone. */
export const readStoredFiles = (page: Page) =>
  page.evaluate(async () => {
    const settle = <Result>(request: IDBRequest<Result>) =>
      new Promise<Result>((resolve) => {
        request.onsuccess = () => resolve(request.result);
      });
    const database = await settle(indexedDB.open('tuvela-files'));
    const files = await settle(database.transaction('files').objectStore('files').getAll());
    return files.map(({ data }) => new TextDecoder('latin1').decode(data));
  });
