/*
 * Puts up the tray's icon and changes its picture when a timer starts or stops. Pictures come from
 * the program's `resources` folder and are brought to one size by `fit`, which also decides
 * whether macOS may recolour them. A picture that fails to load is logged and not passed on as an
 * error, so the tray and its menu work without it.
 */
import { join } from 'node:path';
import type { Host } from '../host.ts';
import type { Image, Tray } from '../platform.ts';

const IDLE = 'icon-menubar.png';
const RUNNING = 'icon-menubar-running.png';

/** Puts the icon up, without a menu yet. It is there even if its picture cannot be loaded. */
export function createTray(host: Host): Tray {
  const { platform, system, mainWindow } = host;
  // Only macOS begins with the idle menu bar picture; elsewhere the program's own icon is shown
  // until the first call of `showTimerStatus`.
  const image = firstImage(pathOf(system === 'darwin' ? IDLE : 'icon.png', host), host);
  const tray = new platform.Tray(image);
  console.log('[MenuBar] Tray created with icon size:', image.getSize());
  tray.on('click', () => {
    console.log('[MenuBar] Tray icon clicked - showing main window');
    mainWindow.show();
  });
  tray.on('right-click', () => console.log('[MenuBar] Tray icon right-clicked - showing context menu'));
  return tray;
}

function firstImage(path: string, { platform: { nativeImage }, system, folder }: Host): Image {
  console.log('[MenuBar] Attempting to load icon from:', path);
  console.log('[MenuBar] Program folder:', join(folder, 'app'));
  try {
    const image = nativeImage.createFromPath(path);
    console.log('[MenuBar] Icon loaded, isEmpty:', image.isEmpty(), 'size:', image.getSize());
    // Electron returns an empty image for a file it cannot read instead of throwing, so this sends
    // both kinds of failure to the same `catch`.
    if (image.isEmpty()) throw new Error('Icon is empty');
    return fit(image, system === 'darwin');
  } catch (error) {
    console.error('Failed to load menu bar icon:', error);
    return nativeImage.createEmpty();
  }
}

/** Lets the icon show whether a timer runs. */
export function showTimerStatus(tray: Tray, host: Host, isRunning: boolean): void {
  const { nativeImage } = host.platform;
  try {
    const path = pathOf(isRunning ? RUNNING : IDLE, host);
    console.log('[MenuBar] Updating icon, isRunning:', isRunning, 'path:', path);
    let image = nativeImage.createFromPath(path);
    if (image.isEmpty()) {
      console.warn('[MenuBar] Icon is empty, falling back to default');
      image = nativeImage.createFromPath(pathOf(IDLE, host));
    }
    tray.setImage(fit(image, host.system === 'darwin' && !isRunning));
    console.log('[MenuBar] Icon updated successfully');
  } catch (error) {
    console.error('Failed to update menu bar icon:', error);
  }
}

function pathOf(name: string, { folder }: Host): string {
  return join(folder, 'resources', name);
}

/** macOS draws a template in the menu bar's own colours. */
function fit(image: Image, isTemplate: boolean): Image {
  // `resize` returns a new image, so the template mark has to be set on that one and not on the
  // image passed in.
  const fitting = image.resize({ width: 16, height: 16 });
  fitting.setTemplateImage(isTemplate);
  return fitting;
}
