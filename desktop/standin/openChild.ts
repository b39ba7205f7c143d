import { browser, type Tab } from './browser.ts';
import { BrowserWindow } from './browserWindow.ts';
import { quietly } from './devTools.ts';
import { nextOpening } from './webContents.ts';

/** Gives a tab that a page opened its window, or closes it when the program refused it. */
export function openChild(tab: Tab): void {
  const opening = nextOpening();
  if (opening?.decision.action !== 'allow') {
    quietly(browser().devTools.send('Target.closeTarget', { targetId: tab.id }));
    return;
  }
  const child = new BrowserWindow(opening.decision.overrideBrowserWindowOptions ?? {}, tab);
  opening.opener.emit('did-create-window', child, opening.details);
}
