import type { FromDesktop } from '#core/desktop/messages.ts';
import type { Window } from '../platform.ts';

export type MainWindow = ReturnType<typeof holdMainWindow>;

/**
 * The one window of the program. While there is none, what is asked of it is left undone; only `show` opens a closed one
 * again, where programs outlive their window.
 */
export function holdMainWindow(openAgain?: () => void) {
  let window: Window | undefined;

  function current(): Window | undefined {
    return window?.isDestroyed() ? undefined : window;
  }

  /** Whether there was a window to tell. */
  function tell<Channel extends keyof FromDesktop>(channel: Channel, ...message: FromDesktop[Channel]): boolean {
    const there = current();
    there?.webContents.send(channel, ...message);
    return there !== undefined;
  }

  /** Brings it before all others, minimised or not. */
  function show(): boolean {
    if (window?.isDestroyed()) openAgain?.();
    const there = current();
    if (there?.isMinimized()) there.restore();
    there?.show();
    there?.focus();
    return there !== undefined;
  }

  return { current, tell, show, take: (made: Window) => void (window = made) };
}
