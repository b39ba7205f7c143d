// The part of Electron that the program uses, in Electron's own shapes. Type checks prove in main.ts that Electron has
// all of it, and in desktop/standin/ that what stands in for Electron has it too.

export interface Rect {
  x: number;
  y: number;
  width: number;
  height: number;
}

export interface Display {
  readonly bounds: Rect;
  /** What the system's own bars leave free. */
  readonly workArea: Rect;
}

export interface Platform extends Runtime {
  readonly autoUpdater: Updater;
  readonly CancellationToken: new () => CancellationToken;
}

export interface Runtime {
  readonly app: App;
  readonly BrowserWindow: { new (options: WindowOptions): Window; getAllWindows(): Window[] };
  readonly screen: { getAllDisplays(): Display[]; getPrimaryDisplay(): Display };
  readonly protocol: {
    registerSchemesAsPrivileged(
      schemes: {
        scheme: string;
        privileges: { standard: boolean; secure: boolean; supportFetchAPI: boolean; stream: boolean };
      }[],
    ): void;
    handle(scheme: string, answer: (request: Request) => Response | Promise<Response>): void;
  };
  readonly ipcMain: {
    handle(channel: string, answer: (event: Sender, ...args: Sent[]) => unknown): void;
    on(channel: string, listener: (event: Sender, ...args: Sent[]) => void): unknown;
  };
  readonly dialog: {
    /** Waits for the person, with the whole program. Tells which button they pressed. */
    showMessageBoxSync(window: Own, options: MessageBox): number;
    /** The program goes on meanwhile. Without a window, the question stands by itself. */
    showMessageBox(window: Own, options: MessageBox): Promise<{ response: number }>;
  };
  readonly powerMonitor: {
    /**
     * The system ends; on Windows a window has another event for it. Prevented, it waits some seconds for the program's own
     * end. Electron's types leave that out.
     */
    on(event: 'shutdown', listener: (event?: { preventDefault(): void }) => void): unknown;
  };
  readonly shell: { openExternal(url: string): Promise<void> };
  readonly clipboard: { writeText(text: string): void };
  readonly Menu: { buildFromTemplate(items: MenuItem[]): Menu; setApplicationMenu(menu: Menu | null): void };
  readonly Tray: new (image: Own) => Tray;
  readonly Notification: new (options: { title: string; body: string }) => {
    on(event: 'click', listener: () => void): unknown;
    show(): void;
    close(): void;
  };
  readonly nativeImage: {
    createFromPath(path: string): Image;
    createFromBuffer(png: Buffer): Image;
    createEmpty(): Image;
  };
}

// oxlint-disable-next-line typescript/no-explicit-any -- an image, menu or window that this same platform made; Electron takes no other
type Own = any;
// oxlint-disable-next-line typescript/no-explicit-any -- what a page sent: its channel's handler knows it
type Sent = any;

interface MessageBox {
  type: 'question';
  message: string;
  detail: string;
  buttons: string[];
  defaultId: number;
  cancelId: number;
}

/** Who sent a message. */
export interface Sender {
  readonly sender: Page;
  /** None when the frame is gone already. */
  readonly senderFrame: { readonly url: string; readonly parent: unknown } | null;
}

export interface App {
  readonly isPackaged: boolean;
  /** macOS alone. */
  readonly dock?: { setBadge(text: string): void; bounce(kind: 'informational'): number };
  setName(name: string): void;
  /** Windows alone. */
  setAppUserModelId(id: string): void;
  getName(): string;
  getVersion(): string;
  getAppPath(): string;
  /** Where settings are kept. */
  getPath(name: 'userData'): string;
  requestSingleInstanceLock(): boolean;
  releaseSingleInstanceLock(): void;
  setAsDefaultProtocolClient(scheme: string, path?: string, args?: string[]): boolean;
  whenReady(): Promise<void>;
  quit(): void;
  on(event: 'open-url', listener: (event: { preventDefault(): void }, url: string) => void): unknown;
  on(event: 'second-instance', listener: (event: unknown, argv: string[]) => void): unknown;
  on(event: 'window-all-closed' | 'activate', listener: () => void): unknown;
  /** "before-quit" comes before the windows are closed, "will-quit" after it. Both can be prevented. */
  on(event: 'before-quit' | 'will-quit', listener: (event: { preventDefault(): void }) => void): unknown;
  removeAllListeners(event: 'window-all-closed'): unknown;
}

export interface WindowOptions extends Partial<Rect> {
  webPreferences?: { preload?: string; nodeIntegration?: boolean; contextIsolation?: boolean; sandbox?: boolean };
}

export interface Window {
  readonly webContents: Page;
  loadURL(url: string): Promise<void>;
  show(): void;
  focus(): void;
  restore(): void;
  close(): void;
  /** Closes it without its event. */
  destroy(): void;
  isMinimized(): boolean;
  isMaximized(): boolean;
  isDestroyed(): boolean;
  getBounds(): Rect;
  /** Windows alone. */
  setOverlayIcon(image: Own, description: string): void;
  flashFrame(on: boolean): void;
  on(event: 'close', listener: (event: { preventDefault(): void }) => void): unknown;
  /** "session-end": Windows ends, and waits for nobody. */
  on(event: 'closed' | 'session-end', listener: () => void): unknown;
  removeAllListeners(event: 'close'): unknown;
}

export interface Page {
  readonly session: Session;
  send(channel: string, ...args: unknown[]): void;
  setWindowOpenHandler(
    decide: (details: {
      url: string;
    }) => { action: 'allow'; overrideBrowserWindowOptions?: WindowOptions } | { action: 'deny' },
  ): void;
  /** The second also tells of frames within the page. */
  on(event: 'will-navigate' | 'will-redirect', listener: (details: Navigation) => void): unknown;
  /** Something begins to take the place of the page or of a frame; a step within the page counts too. It may still fail. */
  on(
    event: 'did-start-navigation',
    listener: (details: { readonly isMainFrame: boolean; readonly isSameDocument: boolean }) => void,
  ): unknown;
  /** "did-navigate": the page has been replaced by another, or by itself. "did-stop-loading" follows, also when it stays. */
  on(event: 'did-navigate' | 'did-stop-loading', listener: () => void): unknown;
  /** The page would not let go of its window, or of its place. Prevented, it has to. */
  on(event: 'will-prevent-unload', listener: (event: { preventDefault(): void }) => void): unknown;
  /** The first leaves out frames within the page, the others leave out touches. */
  on(
    event: 'input-event' | 'before-mouse-event' | 'before-input-event',
    listener: (event: unknown, input: { readonly type: string }) => void,
  ): unknown;
  on(event: 'did-create-window', listener: (window: Window, details: { readonly url: string }) => void): unknown;
  on(event: 'context-menu', listener: (event: unknown, under: UnderPointer) => void): unknown;
}

export interface Download {
  /** It is saved, given up by the person, or has failed. */
  once(event: 'done', listener: () => void): unknown;
}

type DownloadListener = (event: unknown, download: Download, page: Page | undefined) => void;

export interface Session {
  readonly webRequest: {
    /** Holds the requests that the filter names until they are answered. Each session has one listener. */
    onBeforeSendHeaders(
      filter: { urls: string[]; types: 'subFrame'[] },
      listener: (
        request: { readonly requestHeaders: Record<string, string> },
        answer: (changes: { requestHeaders: Record<string, string> }) => void,
      ) => void,
    ): void;
  };
  /** Comes before the person is asked where to save it. */
  on(event: 'will-download', listener: DownloadListener): unknown;
  off(event: 'will-download', listener: DownloadListener): unknown;
  /** Electron grants everything where nobody decides. */
  setPermissionRequestHandler(
    decide: (
      page: object,
      permission: string,
      answer: (isGranted: boolean) => void,
      /** The last address comes with the permission "openExternal". */
      details: { isMainFrame: boolean; requestingUrl: string; externalURL?: string },
    ) => void,
  ): void;
  /** Asked before a request, and in place of one by what cannot wait for an answer. */
  setPermissionCheckHandler(
    decide: (
      page: unknown,
      permission: string,
      origin: string,
      /** No address comes from a worker. */
      details: { isMainFrame: boolean; requestingUrl?: string },
    ) => boolean,
  ): void;
}

export interface Navigation {
  readonly url: string;
  readonly isMainFrame: boolean;
  preventDefault(): void;
}

export interface UnderPointer {
  readonly linkURL: string;
  readonly selectionText: string;
  readonly isEditable: boolean;
  readonly editFlags: { canCut: boolean; canCopy: boolean; canPaste: boolean; canSelectAll: boolean };
}

export type MenuRole =
  | 'about'
  | 'hide'
  | 'hideOthers'
  | 'unhide'
  | 'quit'
  | 'editMenu'
  | 'viewMenu'
  | 'windowMenu'
  | 'cut'
  | 'copy'
  | 'paste'
  | 'selectAll';

export interface MenuItem {
  label?: string;
  type?: 'separator';
  role?: MenuRole;
  enabled?: boolean;
  click?: () => void;
  submenu?: MenuItem[];
}

export interface Menu {
  popup(options: { window: Own }): void;
}

export interface Tray {
  setImage(image: Own): void;
  setToolTip(text: string): void;
  setContextMenu(menu: Own): void;
  destroy(): void;
  on(event: 'click' | 'right-click', listener: () => void): unknown;
}

export interface Image {
  isEmpty(): boolean;
  getSize(): { width: number; height: number };
  resize(size: { width: number; height: number }): Image;
  /** macOS draws it in the menu bar's own colours. */
  setTemplateImage(on: boolean): void;
}

export interface CancellationToken {
  cancel(): void;
}

export interface Updater {
  autoDownload: boolean;
  autoInstallOnAppQuit: boolean;
  checkForUpdates(): Promise<unknown>;
  downloadUpdate(token?: CancellationToken): Promise<unknown>;
  quitAndInstall(isSilent: boolean, isForceRunAfter: boolean): void;
  on(event: 'checking-for-update', listener: () => void): unknown;
  on(event: 'update-available', listener: (info: { version: string; releaseDate: string }) => void): unknown;
  on(event: 'update-not-available' | 'update-downloaded', listener: (info: { version: string }) => void): unknown;
  on(event: 'download-progress', listener: (progress: DownloadProgress) => void): unknown;
  on(event: 'error', listener: (error: Error) => void): unknown;
}

export interface DownloadProgress {
  readonly percent: number;
  readonly bytesPerSecond: number;
  readonly transferred: number;
  readonly total: number;
}
