import type { Download, Page, Window } from '../platform.ts';

/** Whether a page is opened for nothing but its download. It leaves it to the program to close its window. */
export const isForDownload = (address: string): boolean =>
  URL.canParse(address) && new URL(address).searchParams.get('autoDownload') === '1';

/** Closes a window once its download is done or given up: with the window, the question where to save it would go. */
export function closeAfterDownload(window: Window): void {
  const { webContents } = window;
  const { session } = webContents; // that of all windows
  const follow = (_event: unknown, download: Download, page: Page | undefined) => {
    if (page === webContents) download.once('done', () => window.isDestroyed() || window.close());
  };
  session.on('will-download', follow);
  window.on('closed', () => session.off('will-download', follow));
}
