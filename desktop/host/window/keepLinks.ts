import type { Navigation, Platform, Window } from '../platform.ts';
import { isInternal } from './addresses.ts';
import { openOutside } from './openOutside.ts';

/** Keeps a window, and those that its page opens, to our own pages. All other links go to the operating system. */
export function keepLinks(platform: Platform, { webContents }: Window): void {
  webContents.setWindowOpenHandler(({ url }) => {
    // Pages fill an empty window themselves, with a picture for instance.
    if (isInternal(url) || url === 'about:blank') {
      return { action: 'allow', overrideBrowserWindowOptions: { webPreferences: { preload: undefined } } }; // no bridge
    }
    openOutside(platform, url);
    return { action: 'deny' };
  });
  webContents.on('did-create-window', (opened) => keepLinks(platform, opened));

  function keep(navigation: Navigation): void {
    if (!navigation.isMainFrame || isInternal(navigation.url)) return;
    navigation.preventDefault();
    openOutside(platform, navigation.url);
  }
  webContents.on('will-navigate', keep);
  webContents.on('will-redirect', keep);
}
