import type { Host } from '../host.ts';
import type { Tray } from '../platform.ts';
import { drawBadge } from './drawBadge.ts';

const FLASHING_MS = 5000;

/** Shows how many messages are unread; none hides it. */
type Badge = (unread: number) => void;

const BADGES: Readonly<Partial<Record<NodeJS.Platform, (host: Host) => Badge>>> = {
  darwin: dockBadge,
  linux: trayBadge,
  win32: taskbarBadge,
};

/** Shows how many messages are unread, where each system shows it. */
export function startBadge(host: Host): void {
  const show = BADGES[host.system]?.(host);
  host.subscribe('update-badge', (unread) => {
    console.log('[Background] Update badge called with count:', unread, 'platform:', host.system);
    show?.(unread);
  });
}

function dockBadge({ platform: { app } }: Host): Badge {
  return (unread) => {
    const text = unread === 0 ? '' : String(unread);
    console.log('[Background] Setting macOS dock badge to:', text || '(empty)');
    app.dock?.setBadge(text);
    if (unread > 0) app.dock?.bounce('informational');
  };
}

/** An icon of its own, beside the one with the timers. */
function trayBadge({ platform: { nativeImage, Tray } }: Host): Badge {
  let tray: Tray | undefined;
  return (unread) => {
    if (unread === 0) {
      tray?.destroy();
      tray = undefined;
      return;
    }
    const image = nativeImage.createFromBuffer(drawBadge(unread, 64));
    if (tray) tray.setImage(image);
    else tray = new Tray(image);
  };
}

/** On the window's button, which flashes for a while. */
function taskbarBadge({ platform: { nativeImage }, mainWindow }: Host): Badge {
  let flashing: NodeJS.Timeout | undefined;
  return (unread) => {
    clearTimeout(flashing);
    const window = mainWindow.current();
    if (unread === 0) {
      window?.setOverlayIcon(null, '');
      window?.flashFrame(false);
      return;
    }
    window?.setOverlayIcon(nativeImage.createFromBuffer(drawBadge(unread, 76.8)), `${unread} Unread Messages`);
    window?.flashFrame(true);
    flashing = setTimeout(() => mainWindow.current()?.flashFrame(false), FLASHING_MS);
  };
}
