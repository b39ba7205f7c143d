import { join } from 'node:path';
import type { Platform, Window, WindowOptions } from '../platform.ts';
import { askBeforeUnload } from './askBeforeUnload.ts';
import { closeAfterDownload, isForDownload } from './closeAfterDownload.ts';
import { offerContextMenu } from './contextMenu.ts';
import { keepLinks } from './keepLinks.ts';
import { choosePlace, readPlace, savePlace } from './windowPlace.ts';

/** Opens a window in the size asked for, where the one of that name was last closed. */
export function createWindow(
  platform: Platform,
  name: string,
  options: WindowOptions & { width: number; height: number },
): Window {
  const { app, BrowserWindow, screen } = platform;
  const file = join(app.getPath('userData'), `window-state-${name}.json`);
  let place = choosePlace(readPlace(file), options, screen.getAllDisplays(), screen.getPrimaryDisplay());
  const window = new BrowserWindow({
    ...place,
    ...options,
    webPreferences: { nodeIntegration: false, contextIsolation: true, sandbox: true, ...options.webPreferences },
  });
  window.on('close', () => {
    if (!window.isMinimized() && !window.isMaximized()) place = window.getBounds();
    savePlace(file, place);
  });
  keepLinks(platform, window);
  serve(platform, window);
  return window;
}

/** Also those that its page opens, such as an invoice's, hold what people type. */
function serve(platform: Platform, window: Window): void {
  askBeforeUnload(platform, window);
  offerContextMenu(platform, window);
  window.webContents.on('did-create-window', (opened, { url }) => {
    serve(platform, opened);
    if (isForDownload(url)) closeAfterDownload(opened);
  });
}
