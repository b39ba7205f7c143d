import type { MenuItem, Runtime } from '../host/platform.ts';
import type { BrowserWindow } from './browserWindow.ts';

export const Menu = {
  buildFromTemplate: (items: MenuItem[]) => ({
    items,
    popup: ({ window }: { window: BrowserWindow }) => window.webContents.showMenu(items),
  }),
  setApplicationMenu() {}, // macOS alone
} satisfies Runtime['Menu'];
