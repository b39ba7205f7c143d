import { join } from 'node:path';
import type { Host } from '../host.ts';
import type { Image, Tray } from '../platform.ts';

const IDLE = 'icon-menubar.png';
const RUNNING = 'icon-menubar-running.png';

/** Puts the icon up, without a menu yet. It is there even if its picture cannot be loaded. */
export function createTray(host: Host): Tray {
  const { platform, system, folder, mainWindow } = host;
  const image = firstImage(host, join(folder, 'resources', system === 'darwin' ? IDLE : 'icon.png'));
  const tray = new platform.Tray(image);
  console.log('[MenuBar] Tray created with icon size:', image.getSize());
  tray.on('click', () => {
    console.log('[MenuBar] Tray icon clicked - showing main window');
    mainWindow.show();
  });
  tray.on('right-click', () => console.log('[MenuBar] Tray icon right-clicked - showing context menu'));
  return tray;
}

function firstImage({ platform: { nativeImage }, system, folder }: Host, path: string): Image {
  console.log('[MenuBar] Attempting to load icon from:', path);
  console.log('[MenuBar] Program folder:', join(folder, 'app'));
  try {
    const image = nativeImage.createFromPath(path);
    console.log('[MenuBar] Icon loaded, isEmpty:', image.isEmpty(), 'size:', image.getSize());
    if (image.isEmpty()) throw new Error('Icon is empty');
    return fit(image, system === 'darwin');
  } catch (error) {
    console.error('Failed to load menu bar icon:', error);
    return nativeImage.createEmpty();
  }
}

/** Lets the icon show whether a timer runs. */
export function showTimerStatus(tray: Tray, host: Host, isRunning: boolean): void {
  const { platform, system, folder } = host;
  const load = (name: string) => platform.nativeImage.createFromPath(join(folder, 'resources', name));
  try {
    const name = isRunning ? RUNNING : IDLE;
    console.log('[MenuBar] Updating icon, isRunning:', isRunning, 'path:', join(folder, 'resources', name));
    let image = load(name);
    if (image.isEmpty()) {
      console.warn('[MenuBar] Icon is empty, falling back to default');
      image = load(IDLE);
    }
    tray.setImage(fit(image, system === 'darwin' && !isRunning));
    console.log('[MenuBar] Icon updated successfully');
  } catch (error) {
    console.error('Failed to update menu bar icon:', error);
  }
}

/** macOS draws a template in the menu bar's own colours. */
function fit(image: Image, isTemplate: boolean): Image {
  const fitting = image.resize({ width: 16, height: 16 });
  fitting.setTemplateImage(isTemplate);
  return fitting;
}
