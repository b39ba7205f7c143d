// Stands in for Electron where its binary cannot be had, on Linux: the program's pages run in the Chromium of the
// machine, and the program itself in Node. `node -r dist/standin/electron.cjs <program>` gives it this as "electron".
import { EventEmitter } from 'node:events';
import Module from 'node:module';
import type { Runtime } from '../host/platform.ts';
import { app } from './app.ts';
import { browser } from './browser.ts';
import { BrowserWindow } from './browserWindow.ts';
import { quietly } from './devTools.ts';
import { forUpdater } from './forUpdater.ts';
import { ipcMain } from './ipcMain.ts';
import { Menu } from './menu.ts';
import { nativeImage } from './nativeImage.ts';
import { Notification } from './notification.ts';
import { programFolder } from './program.ts';
import { protocol } from './protocol.ts';
import { run } from './run.ts';
import { Tray } from './tray.ts';

const electron = {
  app,
  BrowserWindow,
  ipcMain,
  Menu,
  nativeImage,
  Notification,
  protocol,
  Tray,
  screen: {
    getAllDisplays: () => [...browser().displays],
    getPrimaryDisplay: () => browser().displays[0]!,
  },
  dialog: {
    showMessageBoxSync() {
      throw new Error('Chromium shows its own question before it closes a page');
    },
    async showMessageBox(_window, { message, detail, cancelId }) {
      const expression = `confirm(${JSON.stringify(`${message}\n\n${detail}`)})`;
      const asked = browser().firstTab.devTools.send('Runtime.evaluate', { expression });
      const agreed = await asked.then(({ result }) => result.value === true).catch(() => false); // the window is gone
      return { response: agreed ? 1 - cancelId : cancelId };
    },
  },
  powerMonitor: new EventEmitter(), // tells nothing
  shell: { openExternal: (url) => run(url.startsWith('mailto:') ? 'xdg-email' : 'xdg-open', url) }, // as Electron does
  clipboard: {
    writeText(text) {
      const expression = `navigator.clipboard.writeText(${JSON.stringify(text)})`;
      quietly(browser().firstTab.devTools.send('Runtime.evaluate', { expression, userGesture: true }));
    },
  },
} satisfies Runtime;

Object.assign(process, { defaultApp: true, resourcesPath: `${programFolder}/resources` });

const standIn = { ...electron, ...forUpdater };
const modules = Module as unknown as { _load(name: string, ...rest: readonly unknown[]): unknown };
const load = modules._load;
modules._load = (name, ...rest) => (name === 'electron' ? standIn : load(name, ...rest));
