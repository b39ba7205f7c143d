import type { Navigation, Platform, Window } from '../platform.ts';
import { isInternal } from './addresses.ts';
import { openOutside } from './openOutside.ts';
import { followPresses, takePress } from './presses.ts';

/** Of a window that a page opens: room for an invoice beside its chat. */
const SIZE = { width: 1280, height: 900 };

/**
 * Keeps a window, and those that its page opens, to our own pages. All other links go to the operating system. Without a
 * press of the person nothing is opened: a frame within the page could open any number of things. `isAskedFor`: they have
 * pressed for the page on its way, whose server may lead on outside much later.
 */
export function keepLinks(platform: Platform, { webContents }: Window, isAskedFor = false): void {
  followPresses(webContents);
  webContents.setWindowOpenHandler(({ url }) => {
    if (!takePress(webContents)) return { action: 'deny' };
    // Pages fill an empty window themselves, with a picture for instance.
    if (isInternal(url) || url === 'about:blank') {
      const webPreferences = { preload: undefined }; // no bridge
      return { action: 'allow', overrideBrowserWindowOptions: { ...SIZE, webPreferences } };
    }
    openOutside(platform, url);
    return { action: 'deny' };
  });
  webContents.on('did-create-window', (opened) => keepLinks(platform, opened, true));

  function keep(navigation: Navigation): void {
    if (!navigation.isMainFrame || isInternal(navigation.url)) return;
    navigation.preventDefault();
    if (isAskedFor || takePress(webContents)) openOutside(platform, navigation.url);
    isAskedFor = false;
  }
  webContents.on('will-navigate', (navigation) => {
    if (navigation.isMainFrame) isAskedFor = takePress(webContents);
    keep(navigation);
  });
  webContents.on('will-redirect', keep);
}
