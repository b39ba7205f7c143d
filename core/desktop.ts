/** What a click on a native notification hands back. */
export interface NoticeTarget {
  readonly type?: string;
  /** An address within the app. */
  readonly link?: string;
  readonly taskId?: string;
  readonly projectId?: string;
  readonly chatId?: string | number;
}

/** What the program's updater last told of itself. */
export type UpdateStatus =
  | { readonly event: 'checking' }
  | { readonly event: 'update-available' | 'update-not-available' | 'update-downloaded'; readonly version: string }
  /** "stalled": no more of the download arrived, and it was given up. 0 to 100, with decimals. */
  | { readonly event: 'download-progress' | 'stalled'; readonly percent?: number }
  | { readonly event: 'error'; readonly message?: string; readonly duringDownload?: boolean };

/** A timer as the tray lists it. */
export interface TrayTimer {
  readonly taskId: string;
  readonly taskTitle: string;
  /** Milliseconds since 1970. */
  readonly startTime: number;
  /** Seconds, without those since `startTime` while it runs. */
  readonly duration: number;
  readonly isRunning: boolean;
}

/** What the page tells the program, by channel. */
export interface ToDesktop {
  readonly 'update-menu-bar': { readonly activeTimers: readonly TrayTimer[] };
  /** Whether a timer runs. */
  readonly 'update-timer-status': boolean;
  /** How many messages are unread. */
  readonly 'update-badge': number;
}

/** The commands of the tray, by channel, with the id of the task they are about. */
export interface FromDesktop {
  readonly 'toggle-timer': [taskId: string];
  readonly 'view-task': [taskId: string];
  readonly 'start-task-timer': [taskId: string];
  readonly 'open-new-task-modal': [];
}

/** The bridge that the desktop program gives its window. Older programs lack some of it, so test for each call. */
export interface DesktopBridge {
  readonly showNotification?: (title: string, body: string, target: NoticeTarget) => void;
  readonly onNotificationClicked?: (listener: (target: NoticeTarget) => void) => () => void;
  readonly onDeepLink?: (listener: (link: { readonly taskId?: string }) => void) => () => void;
  /** The task of a link that came before a page could take it. Told once. */
  readonly getPendingDeepLink?: () => Promise<string | null>;
  readonly getAppVersion?: () => Promise<string>;
  /** Opens an address in the system's browser. */
  readonly openExternal?: (url: string) => Promise<{ readonly success: boolean; readonly error?: string }>;
  readonly checkForUpdate?: () => Promise<{ readonly success: boolean; readonly error?: string }>;
  readonly getUpdateStatus?: () => Promise<UpdateStatus | null | undefined>;
  readonly onUpdateStatus?: (listener: (status: UpdateStatus) => void) => () => void;
  readonly downloadUpdate?: () => void;
  /** Ends the program and starts the new one. */
  readonly installUpdate?: () => void;
  readonly send?: <Channel extends keyof ToDesktop>(channel: Channel, payload: ToDesktop[Channel]) => void;
  readonly on?: <Channel extends keyof FromDesktop>(
    channel: Channel,
    listener: (...sent: FromDesktop[Channel]) => void,
  ) => () => void;
}

declare global {
  interface Window {
    readonly ipc?: DesktopBridge;
  }
}

/** The desktop program's bridge; none in an ordinary browser. */
export function desktopBridge(): DesktopBridge | undefined {
  return window.ipc;
}

/** Tells the desktop program something; nobody in an ordinary browser. */
export function sendToDesktop<Channel extends keyof ToDesktop>(channel: Channel, payload: ToDesktop[Channel]): void {
  desktopBridge()?.send?.(channel, payload);
}
