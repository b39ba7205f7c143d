import type { FromDesktop } from '#core/desktop/messages.ts';
import type { Window } from '../platform.ts';

export type MainWindow = ReturnType<typeof trackMainWindow>;

/** The one window of the program. `openAgain` opens a closed one, where programs outlive their window. */
export function trackMainWindow(openAgain?: () => void) {
  let window: Window | undefined;
  /** The channels that the page listens to. */
  const heard = new Set<keyof FromDesktop>();
  /** Another page is on its way, or the same one again. The present one may be gone before it has done anything. */
  let isLeaving = false;
  /** The latest of each channel that nobody has heard yet. */
  const waiting = new Map<keyof FromDesktop, () => boolean>();

  function take(made: Window): void {
    window = made;
    forgetPage();
    made.webContents.on('did-start-navigation', ({ isMainFrame, isSameDocument }) => {
      isLeaving ||= isMainFrame && !isSameDocument;
    });
    made.webContents.on('did-navigate', forgetPage);
    made.webContents.on('did-stop-loading', pageStays);
    made.on('closed', () => waiting.clear()); // nobody waits for it any more
  }

  function forgetPage(): void {
    heard.clear();
    isLeaving = false;
  }

  /** After a link that led to a download, or out of the program. */
  function pageStays(): void {
    isLeaving = false;
    for (const channel of heard) deliverWaiting(channel);
  }

  function current(): Window | undefined {
    return window?.isDestroyed() ? undefined : window;
  }

  function reopen(): void {
    if (window?.isDestroyed()) openAgain?.();
  }

  /** Tells whether the page heard it. One that is still loading, about to go, or not ours, does not. */
  function send<Channel extends keyof FromDesktop>(channel: Channel, ...message: FromDesktop[Channel]): boolean {
    const there = current();
    if (!there || isLeaving || !heard.has(channel)) return false;
    there.webContents.send(channel, ...message);
    return true;
  }

  /** As `send`, for what a person has chosen: it waits for a page that listens, and opens the window if it is closed. */
  function deliver<Channel extends keyof FromDesktop>(channel: Channel, ...message: FromDesktop[Channel]): void {
    if (send(channel, ...message)) return;
    waiting.set(channel, () => send(channel, ...message));
    reopen();
  }

  function pageListens(channel: keyof FromDesktop): void {
    heard.add(channel);
    deliverWaiting(channel);
  }

  function deliverWaiting(channel: keyof FromDesktop): void {
    if (waiting.get(channel)?.()) waiting.delete(channel);
  }

  /** Brings it before all others, minimised or not. */
  function show(): void {
    reopen();
    const there = current();
    if (there?.isMinimized()) there.restore();
    there?.show();
    there?.focus();
  }

  return { take, current, send, deliver, pageListens, show };
}
