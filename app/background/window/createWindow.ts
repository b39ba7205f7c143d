import type { Platform, Window, WindowOptions } from '../platform.ts';
import { isForTheSystem, isInternal } from './addresses.ts';

/** Opens a window whose links lead nowhere but to our own pages and to the operating system. */
export function createWindow(platform: Platform, options: WindowOptions & { width: number; height: number }): Window {
  const window = new platform.BrowserWindow(options);
  keepLinks(platform, window);
  return window;
}

function keepLinks({ shell }: Platform, { webContents }: Window): void {
  const hand = (url: string) => isForTheSystem(url) && void shell.openExternal(url);
  webContents.setWindowOpenHandler(({ url }) => {
    if (isInternal(url)) return { action: 'allow' };
    hand(url);
    return { action: 'deny' };
  });
  webContents.on('will-navigate', (details) => {
    if (isInternal(details.url)) return;
    details.preventDefault();
    hand(details.url);
  });
}
