/*
 * Assembles the desktop program and starts its parts in the order they depend on one another. What
 * can be done before Electron is ready comes first: the search path, the single-instance lock, the
 * tracker for the main window, the channels to the page and the settings. These meet in the `host`
 * object, which is handed to the agents, badge, notifications, tray and updater. The tray's Quit,
 * an update's installation and the SIGTERM signal all go to the one `ending` object, which also
 * follows each window opened here.
 */
import { delimiter, join } from 'node:path';
import { createAgentRunner } from './agent/agentRunner.ts';
import { askBeforeEnding } from './agent/askBeforeEnding.ts';
import { startBadge } from './badge/badge.ts';
import { openChannels } from './channels.ts';
import { followDeepLinks } from './deepLinks.ts';
import { finishBeforeQuit } from './finishBeforeQuit.ts';
import { workTreeAnswers } from './git/changes/workTree.ts';
import { checkoutAnswers } from './git/checkout/checkout.ts';
import { gitSettingsAnswers } from './git/gitSettings.ts';
import { pullRequestAnswers } from './git/pullRequests/pullRequests.ts';
import type { Host } from './host.ts';
import { claimLinks, nameProgram, type Start } from './introduceProgram.ts';
import { startNotifications } from './notifications.ts';
import type { Platform, Sender } from './platform.ts';
import { searchFolders } from './programs/findProgram.ts';
import { openSettings } from './settings.ts';
import { startTray } from './tray/tray.ts';
import { createUpdater } from './updater/updater.ts';
import { isOwnPage } from './window/addresses.ts';
import { setApplicationMenu } from './window/applicationMenu.ts';
import { trackMainWindow } from './window/mainWindow.ts';
import { openMainWindow } from './window/openMainWindow.ts';
import { openInBrowser } from './window/openOutside.ts';
import { notePress } from './window/presses.ts';
import { allowBundle, serveBundle } from './window/serveBundle.ts';

/** Runs the desktop program. */
export function startHost(platform: Platform, start: Start = process): void {
  const { app } = platform;
  const isMac = start.platform === 'darwin';

  start.env.PATH = searchFolders(start.env.PATH).join(delimiter); // Electron and its updater start programs by name
  nameProgram(app, start);
  if (!app.requestSingleInstanceLock()) return app.quit(); // the running one is told of this start
  claimLinks(app, start);
  allowBundle(platform);

  /** Run from source, the program can show the pages of a development server. */
  const developmentAddress = app.isPackaged ? undefined : start.env.PAGE_ADDRESS;
  // The declaration of `openWindow` is hoisted, so it can be handed over here, but its body reads
  // `mainWindow` and `ending`. Calling it before both are assigned below would throw a
  // ReferenceError.
  const mainWindow = trackMainWindow(isMac ? openWindow : undefined);
  const linkAnswers = followDeepLinks(platform, mainWindow, start.argv);
  function openWindow(): void {
    const window = openMainWindow(platform, developmentAddress);
    mainWindow.take(window);
    ending.follow(window);
  }

  // All three must hold: the message is from the current main window, from its top frame, and that
  // frame shows our page. A missing `senderFrame` fails the second test, as `undefined === null`
  // is false, so neither an embedded nor a vanished frame is ours.
  const isOurs = ({ sender, senderFrame }: Sender) =>
    sender === mainWindow.current()?.webContents &&
    senderFrame?.parent === null &&
    isOwnPage(senderFrame.url, developmentAddress);
  const { answer, subscribe } = openChannels(platform, isOurs);
  const settings = openSettings(app.getPath('userData'));
  const host: Host = {
    platform,
    system: start.platform,
    mainWindow,
    subscribe,
    settings,
    folder: app.getAppPath(),
    apiBase: (!app.isPackaged && start.env.API_BASE) || __API_BASE__,
  };
  const agents = createAgentRunner(host);
  const ending = askBeforeEnding(host, agents);
  const finish = finishBeforeQuit(app, agents.stopAll);
  const updater = createUpdater(host, async () => {
    // Asking comes first, because `finish` is given `agents.stopAll`: a refusal throws here, and
    // `finish` is not called.
    if (!(await ending.mayEnd())) throw new Error('Claude is still at work.');
    await finish();
  });
  answer({
    ...linkAnswers,
    ...gitSettingsAnswers(settings),
    ...workTreeAnswers(settings),
    ...checkoutAnswers(settings),
    ...pullRequestAnswers(settings),
    ...agents.answers,
    ...updater.answers,
    'get-app-version': () => app.getVersion(),
    // Our own page alone can ask for it, and does so after a slow answer, too: no press is needed.
    'open-external': (address) => openInBrowser(platform, address),
  });
  subscribe('page-listens', mainWindow.pageListens);
  subscribe('show-window', mainWindow.show);
  subscribe('page-clicked', () => notePress(mainWindow.current()!.webContents));

  app.on('activate', mainWindow.show);
  // Having a listener here turns off Electron's own quitting with the last window. On macOS the
  // program stays, and `activate` shows the window again.
  app.on('window-all-closed', () => isMac || app.quit());

  void app.whenReady().then(() => {
    // Ahead of Electron's own listener, which would have the program ask before it ends.
    start.prependListener?.('SIGTERM', ending.endWithSystem);
    serveBundle(platform, join(host.folder, 'app'));
    openWindow();
    startBadge(host);
    startNotifications(host);
    if (isMac) setApplicationMenu(platform, updater.check);
    startTray(host, updater.check, ending.mayEnd);
    updater.start();
  });
}
