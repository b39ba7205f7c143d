import type { Channels } from './channels.ts';
import type { Platform } from './platform.ts';
import type { Settings } from './settings.ts';
import type { MainWindow } from './window/mainWindow.ts';

/** What the parts of the program share. */
export interface Host {
  readonly platform: Platform;
  /** "darwin", "linux" or "win32". */
  readonly system: NodeJS.Platform;
  readonly mainWindow: MainWindow;
  readonly subscribe: Channels['subscribe'];
  readonly settings: Settings;
  /** The installed program's folder: `app` holds the page and the program itself, `resources` its pictures. */
  readonly folder: string;
  /** The REST backend that the program was built for. */
  readonly apiBase: string;
}
