import type { Platform } from '../platform.ts';

/** The menu at the top of the screen, which macOS alone has. */
export function setApplicationMenu({ app, Menu }: Platform, checkForUpdate: () => Promise<void>): void {
  const menu = Menu.buildFromTemplate([
    {
      label: app.getName(),
      submenu: [
        { role: 'about' },
        { label: `Check for Updates (v${app.getVersion()})`, click: () => void checkForUpdate() },
        { type: 'separator' },
        { role: 'hide' },
        { role: 'hideOthers' },
        { role: 'unhide' },
        { type: 'separator' },
        { role: 'quit' },
      ],
    },
    { role: 'editMenu' },
    { role: 'viewMenu' },
    { role: 'windowMenu' },
  ]);
  Menu.setApplicationMenu(menu);
}
