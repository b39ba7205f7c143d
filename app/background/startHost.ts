import { join } from 'node:path';
import { createAgentRunner } from './agent/agentRunner.ts';
import { startBadge } from './badge/badge.ts';
import { openChannels } from './channels.ts';
import { checkoutAnswers } from './git/checkout.ts';
import { gitSettingsAnswers } from './git/gitSettings.ts';
import { pullRequestAnswers } from './git/pullRequests.ts';
import { workTreeAnswers } from './git/workTree.ts';
import type { Host } from './host.ts';
import { startNotifications } from './notifications.ts';
import type { Platform, Sender } from './platform.ts';
import { openSettings } from './settings.ts';
import { startTray } from './tray/tray.ts';
import { createUpdater } from './updater/updater.ts';
import { createWindow } from './window/createWindow.ts';
import { holdMainWindow } from './window/mainWindow.ts';
import { serveBundle } from './window/serveBundle.ts';

/** Runs the desktop program. */
export function startHost(platform: Platform, system: NodeJS.Platform = process.platform): void {
  const { app, protocol } = platform;
  if (!app.requestSingleInstanceLock()) return app.quit();

  const mainWindow = holdMainWindow();
  const isOurs = ({ sender, senderFrame }: Sender) =>
    sender === mainWindow.current()?.webContents &&
    !senderFrame?.parent &&
    senderFrame?.url.startsWith('app:') === true;
  const channels = openChannels(platform, isOurs);
  const settings = openSettings(app.getPath('userData'));
  const host: Host = { platform, system, mainWindow, hear: channels.hear, settings, folder: app.getAppPath() };

  protocol.registerSchemesAsPrivileged([
    { scheme: 'app', privileges: { standard: true, secure: true, supportFetchAPI: true, stream: true } },
  ]);
  const updater = createUpdater(host);
  const agents = createAgentRunner(host);
  channels.answer({
    ...gitSettingsAnswers(settings),
    ...workTreeAnswers(settings),
    ...checkoutAnswers(settings),
    ...pullRequestAnswers(settings),
    ...agents.answers,
    ...updater.answers,
    'get-pending-deep-link': () => null,
    'get-app-version': () => app.getVersion(),
    'open-external': async (url) => {
      await platform.shell.openExternal(url);
      return { success: true };
    },
  });
  app.on('window-all-closed', () => system !== 'darwin' && app.quit());

  void app.whenReady().then(async () => {
    protocol.handle('app', serveBundle(join(host.folder, 'app')));
    const window = createWindow(platform, {
      width: 1440,
      height: 960,
      webPreferences: { preload: join(host.folder, 'app/bridge.cjs'), contextIsolation: true, nodeIntegration: false },
    });
    mainWindow.take(window);
    startBadge(host);
    startNotifications(host);
    startTray(host, updater.check);
    updater.start();
    await window.loadURL('app://./home');
  });
}
