import type { Page } from 'playwright-core';

/** All that the browser keeps for a page, as text. */
export const readStorage = (page: Page): Promise<string> =>
  page.evaluate(async () => {
    const databases = await indexedDB.databases();
    const rows = databases.map(({ name }) => {
      return new Promise((resolve) => {
        const open = indexedDB.open(name!);
        open.onsuccess = () => {
          const [store] = open.result.objectStoreNames;
          const all = open.result.transaction(store!).objectStore(store!).getAll();
          all.onsuccess = () => (open.result.close(), resolve(all.result));
        };
      });
    });
    const storages = [{ ...localStorage }, { ...sessionStorage }, history.state, document.cookie];
    return JSON.stringify([storages, await Promise.all(rows), await caches.keys()]);
  });
