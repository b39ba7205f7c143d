// The program's entry. It hands Electron's objects to the host and holds no logic, so that the host runs without Electron too.
import {
  app,
  BrowserWindow,
  clipboard,
  dialog,
  ipcMain,
  Menu,
  nativeImage,
  Notification,
  powerMonitor,
  protocol,
  screen,
  shell,
  Tray,
} from 'electron';
import { autoUpdater, CancellationToken } from 'electron-updater';
import { startHost } from './startHost.ts';

startHost({
  app,
  autoUpdater,
  BrowserWindow,
  CancellationToken,
  clipboard,
  dialog,
  ipcMain,
  Menu,
  nativeImage,
  Notification,
  powerMonitor,
  protocol,
  screen,
  shell,
  Tray,
});
