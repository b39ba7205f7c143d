/*
 * Gives the desktop host code a platform held in memory. Constructing a window, tray or
 * notification through the platform also puts it in a list that the test can read. The host
 * registers its handlers with `ipcMain`, and `ask` and `send` then call them as the page would.
 * Closing and quitting share one `state`, which decides whether the last closed window is
 * announced. `createTestHost` builds on such a platform, adding a tracked main window and
 * settings, while the menu helpers read and click what the host has put into its menus.
 */
import { EventEmitter } from 'node:events';
import { basename } from 'node:path';
import { vi } from 'vitest';
import type { FromDesktop } from '#core/desktop/messages.ts';
import { openChannels } from '#desktop/host/channels.ts';
import type { Host } from '#desktop/host/host.ts';
import type {
  Display,
  Image,
  MenuItem,
  Platform,
  Rect,
  Sender,
  Window,
  WindowOptions,
} from '#desktop/host/platform.ts';
import type { SettingsValues } from '#desktop/host/settings.ts';
import { trackMainWindow } from '#desktop/host/window/mainWindow.ts';
import { TestEvent, TestWindow } from './testWindow.ts';

interface Setup {
  /** The first is the primary one. */
  readonly displays?: readonly Rect[];
  readonly userData?: string;
  readonly isPackaged?: boolean;
  /** Whether no other instance of the program runs. */
  readonly isFirst?: boolean;
}

interface Question {
  readonly message: string;
  readonly buttons: readonly string[];
}

/**
 * Taken from the function's result, so that tests see the mocks and the recorded fields, which
 * `Platform` alone would not show.
 */
export type TestPlatform = ReturnType<typeof createTestPlatform>;

/** A platform that shows nothing and remembers everything. Tests play the system (`app.emit`), the page and the person. */
export function createTestPlatform({
  displays = [{ x: 0, y: 0, width: 1920, height: 1080 }],
  userData = '/nowhere',
  isPackaged = true,
  isFirst = true,
}: Setup = {}) {
  // Destroyed windows stay in this list; `openWindows` leaves them out.
  const windows: TestWindow[] = [];
  const trays: TestTray[] = [];
  const notifications: TestNotification[] = [];
  /** What the context menus held, the latest last. */
  const menus: MenuItem[][] = [];
  // One object for good, which `setApplicationMenu` fills, so that a test holding it sees the
  // current menu.
  const applicationMenu: { items?: MenuItem[] } = {};
  /** File names that cannot be loaded as images. */
  const missingImages: string[] = [];
  const answers = new Map<string, (event: Sender, ...args: unknown[]) => unknown>();
  const messages = new EventEmitter();
  // An object rather than two variables, since the caller gets it once and must see later changes.
  const state = { isQuitting: false, hasEnded: false };

  const app = Object.assign(new EventEmitter(), {
    isPackaged,
    dock: { setBadge: vi.fn<(text: string) => void>(), bounce: vi.fn<(kind: string) => number>(() => 1) },
    setName: vi.fn<(name: string) => void>(),
    setAppUserModelId: vi.fn<(id: string) => void>(),
    getName: () => 'Tallowmere',
    getVersion: () => '1.2.3',
    getAppPath: () => '/program',
    getPath: () => userData,
    requestSingleInstanceLock: () => isFirst,
    releaseSingleInstanceLock: vi.fn<() => void>(),
    setAsDefaultProtocolClient: vi.fn<(scheme: string, path?: string, args?: string[]) => boolean>(() => true),
    whenReady: async () => {},
    /** Closes the windows and ends, unless a listener of "before-quit" or "will-quit" prevents it. */
    quit: vi.fn<() => void>(() => {
      if (!isLetThrough('before-quit')) return;
      // Set before the windows close, so that `onClosed` doesn't announce the last of them and
      // start a second quit from within this one.
      state.isQuitting = true;
      for (const window of openWindows()) window.close();
      state.hasEnded = isLetThrough('will-quit');
      // If "will-quit" was prevented, the program goes on, and windows closed later count again.
      state.isQuitting = state.hasEnded;
    }),
  });

  // Listeners run synchronously within `emit`, so their decision is known on the next line.
  function isLetThrough(name: string): boolean {
    const event = new TestEvent();
    app.emit(name, event);
    return !event.isPrevented;
  }

  function openWindows(): TestWindow[] {
    return windows.filter((window) => !window.isDestroyed());
  }

  function onClosed(): void {
    // A window is marked destroyed before it emits "closed", so the last one finds no open window
    // here. With two windows, closing the first emits nothing.
    if (openWindows().length === 0 && !state.isQuitting) app.emit('window-all-closed');
  }
  // Electron's own default, a listener like all others
  app.on('window-all-closed', () => app.listenerCount('window-all-closed') === 1 && app.quit());

  const platform = {
    app,
    autoUpdater: Object.assign(new EventEmitter(), {
      autoDownload: true,
      autoInstallOnAppQuit: false,
      checkForUpdates: vi.fn<() => Promise<unknown>>(async () => {}),
      downloadUpdate: vi.fn<(token?: unknown) => Promise<unknown>>(async () => {}),
      quitAndInstall: vi.fn<(isSilent: boolean, isForceRunAfter: boolean) => void>(),
    }),
    CancellationToken: class {
      readonly cancel = vi.fn<() => void>();
    },
    BrowserWindow: class extends TestWindow {
      static readonly getAllWindows = openWindows;
      constructor(options: WindowOptions) {
        super(options);
        windows.push(this);
        // Registered while the window is constructed, so this runs before any "closed" listener
        // that the host adds.
        this.on('closed', onClosed);
      }
    },
    screen: {
      getAllDisplays: () => displays.map(withMenuBar),
      // Needs at least one display; an empty list would fail here.
      getPrimaryDisplay: () => withMenuBar(displays[0]!),
    },
    protocol: {
      registerSchemesAsPrivileged: vi.fn<() => void>(),
      handle: vi.fn<(scheme: string, answer: (request: Request) => Response | Promise<Response>) => void>(),
    },
    ipcMain: {
      // A channel has one answer, and registering it again replaces the former. Messages, below,
      // can have several listeners.
      handle: (channel, answer) => void answers.set(channel, answer),
      on: (channel, listener) => messages.on(channel, listener),
    },
    dialog: {
      showMessageBoxSync: vi.fn<(window: Window, question: { buttons: string[] }) => number>(() => 0),
      showMessageBox: vi.fn<(window: Window | undefined, question: Question) => Promise<{ response: number }>>(
        async () => ({ response: 0 }),
      ),
    },
    powerMonitor: new EventEmitter(),
    shell: { openExternal: vi.fn<(url: string) => Promise<void>>(async () => {}) },
    clipboard: { writeText: vi.fn<(text: string) => void>() },
    Menu: {
      // Opening a menu only records its items. They are the very objects of the template, so a
      // test can click them.
      buildFromTemplate: (items) => ({ items, popup: () => void menus.push(items) }),
      setApplicationMenu: (menu) => void Object.assign(applicationMenu, menu),
    },
    Tray: class extends TestTray {
      constructor(image: TestImage) {
        super(image);
        trays.push(this);
      }
    },
    Notification: class extends TestNotification {
      constructor(text: { title: string; body: string }) {
        super(text);
        notifications.push(this);
      }
    },
    nativeImage: {
      // Compared by file name without its folder, and at each call, so a test can still add names
      // after the platform is made. A missing file gives an empty image, not an error.
      createFromPath: (path) => new TestImage(missingImages.includes(basename(path)) ? '' : path),
      createFromBuffer: (png) => new TestImage(png),
      createEmpty: () => new TestImage(''),
    },
  } satisfies Platform;

  // Looked up at each call: the newest window speaks, even if it is closed. Without a window this
  // throws. The null parent makes it the top frame.
  const ownPage = (): Sender => ({
    sender: windows.at(-1)!.webContents,
    senderFrame: { url: 'app://./home', parent: null },
  });

  /** The page's request, and its answer. */
  async function ask(channel: string, args: readonly unknown[] = [], sender = ownPage()): Promise<unknown> {
    // A channel without an answer, or an answer that throws, rejects the promise, because the
    // function is async.
    return answers.get(channel)!(sender, ...args);
  }

  /** The page's message. */
  function send(channel: string, message: unknown, sender = ownPage()): void {
    // The listeners have run by the time this returns.
    messages.emit(channel, sender, message);
  }

  return { platform, state, windows, trays, notifications, menus, applicationMenu, missingImages, ask, send };
}

/** A display with a bar along its top, 25 pixels high. */
function withMenuBar(bounds: Rect): Display {
  // A display of 1920 by 1080 at 0, 0 has a work area that begins at y 25 and is 1055 high.
  return { bounds, workArea: { ...bounds, y: bounds.y + 25, height: bounds.height - 25 } };
}

/**
 * The type rejects unknown names but doesn't notice an absent one, so a new channel that the page
 * listens to has to be added by hand.
 */
const CHANNELS: readonly (keyof FromDesktop)[] = [
  'toggle-timer',
  'view-task',
  'start-task-timer',
  'open-new-task-modal',
  'notification-clicked',
  'update-status',
  'claude-status',
  'renew-session',
];

/** What the parts of the program are given, with a window whose page listens already and settings in memory. */
export function createTestHost(test: TestPlatform, system: NodeJS.Platform, values: Partial<SettingsValues> = {}) {
  const mainWindow = trackMainWindow();
  // Made by the platform's own class, so it is also in `test.windows`, and `ask` and `send` speak
  // for its page.
  mainWindow.take(new test.platform.BrowserWindow({}));
  for (const channel of CHANNELS) mainWindow.pageListens(channel);
  return {
    platform: test.platform,
    system,
    mainWindow,
    subscribe: openChannels(test.platform, () => true).subscribe,
    settings: { get: (key) => values[key], set: (key, value) => void (values[key] = value) },
    folder: '/program',
    apiBase: 'https://api.example.test',
  } satisfies Host;
}

/**
 * Keeps the latest of what it was given. Being an emitter, it lets a test play clicks on it.
 */
export class TestTray extends EventEmitter {
  tooltip = '';
  menu: MenuItem[] = [];
  isDestroyed = false;

  constructor(public image: TestImage) {
    super();
  }
  setImage(image: TestImage): void {
    this.image = image;
  }
  setToolTip(text: string): void {
    this.tooltip = text;
  }
  setContextMenu({ items }: { items: MenuItem[] }): void {
    this.menu = items;
  }
  destroy(): void {
    this.isDestroyed = true;
  }
}

/**
 * `isShown` is false both before `show` and after `close`.
 */
export class TestNotification extends EventEmitter {
  isShown = false;

  constructor(readonly text: { title: string; body: string }) {
    super();
  }
  show(): void {
    this.isShown = true;
  }
  close(): void {
    this.isShown = false;
  }
}

export class TestImage implements Image {
  isTemplate = false;

  /**
   * The size isn't read from the source: it is 32 by 32 unless given.
   */
  constructor(
    /** Its file or its PNG; empty for no image. */
    readonly source: string | Buffer,
    readonly size = { width: 32, height: 32 },
  ) {}
  /**
   * Works for both kinds of source, as a text and a buffer each have a length.
   */
  isEmpty = () => this.source.length === 0;
  getSize = () => (this.isEmpty() ? { width: 0, height: 0 } : this.size);
  /**
   * Gives a new image and leaves this one as it is. The template mark isn't carried over.
   */
  resize = (size: { width: number; height: number }) => new TestImage(this.source, size);
  setTemplateImage(on: boolean): void {
    this.isTemplate = on;
  }
}

/** A menu as text, an item each: its label, its role, or "-" for a line between items. */
export function readMenu(items: readonly MenuItem[]): string[] {
  // A label wins over a role, so an item with both reads as its label.
  return items.map(({ label, role }) => label ?? role ?? '-');
}

/** Clicks on the item at the end of a way through the menus. */
export function choose(items: readonly MenuItem[], ...way: string[]): void {
  // Takes the first item with that label. The way 'File', 'Open' finds 'File' here, then looks for
  // 'Open' in its submenu.
  const item = items.find(({ label }) => label === way[0]);
  if (!item) throw new Error(`No "${way[0]}" in ${readMenu(items).join(', ')}`);
  // An item without a click handler is passed over silently. A way that leads on from an item
  // without a submenu ends in the error above.
  if (way.length === 1) item.click?.();
  else choose(item.submenu ?? [], ...way.slice(1));
}
