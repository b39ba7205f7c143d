/** What a click on a native notification hands back. */
export interface NoticeTarget {
  readonly type?: string;
  /** An address within the app. */
  readonly link?: string;
  readonly taskId?: string;
  readonly projectId?: string;
  readonly chatId?: string | number;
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
