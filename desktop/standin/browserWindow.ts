import { EventEmitter } from 'node:events';
import { readFileSync } from 'node:fs';
import type { Rect, Window, WindowOptions } from '../host/platform.ts';
import { browser, type Tab } from './browser.ts';
import { quietly } from './devTools.ts';
import { WebContents } from './webContents.ts';

/** Tells "all-closed". */
export const windows = new EventEmitter();
const open = new Set<BrowserWindow>();

/** A window of Chromium. The program opens one by itself, its pages open the others. */
export class BrowserWindow extends EventEmitter implements Window {
  static getAllWindows(): BrowserWindow[] {
    return [...open];
  }

  readonly webContents: WebContents;
  readonly #tab: Tab;
  readonly #children: BrowserWindow[] = [];
  #bounds: Rect;
  #state: 'normal' | 'minimized' | 'maximized' | 'fullscreen' = 'normal';

  constructor(options: WindowOptions, tab: Tab = browser().firstTab) {
    super();
    const preload = options.webPreferences?.preload;
    this.#tab = tab;
    this.#bounds = boundsFor(options);
    this.webContents = new WebContents(tab, preload && readFileSync(preload, 'utf8'));
    this.webContents.on('place', (bounds: Rect) => {
      this.#bounds = bounds;
      quietly(this.#readState());
    });
    this.webContents.on('did-create-window', (child: BrowserWindow) => this.#children.push(child));
    const { x: left, y: top, width, height } = this.#bounds;
    this.#change({ left, top, width, height });
    void tab.closed.then(() => this.#endClosed());
    open.add(this);
  }

  loadURL(url: string): Promise<void> {
    return this.webContents.loadURL(url);
  }

  show(): void {
    quietly(this.#tab.devTools.send('Page.bringToFront'));
  }

  focus(): void {
    this.show();
  }

  restore(): void {
    this.#state = 'normal';
    this.#change({ windowState: 'normal' });
  }

  close(): void {
    let isPrevented = false;
    if (!this.isDestroyed()) this.emit('close', { preventDefault: () => void (isPrevented = true) });
    if (!isPrevented) this.#end();
  }

  destroy(): void {
    this.#end();
  }

  isMinimized(): boolean {
    return this.#state === 'minimized';
  }

  isMaximized(): boolean {
    return this.#state === 'maximized';
  }

  isDestroyed(): boolean {
    return !open.has(this);
  }

  getBounds(): Rect {
    return { ...this.#bounds };
  }

  setOverlayIcon(): void {}

  flashFrame(): void {}

  async #readState(): Promise<void> {
    const { bounds } = await this.#find();
    this.#state = bounds.windowState ?? 'normal';
  }

  #change(bounds: Partial<Record<'left' | 'top' | 'width' | 'height', number>> & { windowState?: 'normal' }): void {
    const changed = this.#find().then(({ windowId }) =>
      browser().devTools.send('Browser.setWindowBounds', { windowId, bounds }),
    );
    quietly(changed);
  }

  #find() {
    return browser().devTools.send('Browser.getWindowForTarget', { targetId: this.#tab.id });
  }

  /** The person has closed it, and Chromium asks nobody. */
  #endClosed(): void {
    if (!this.isDestroyed()) this.emit('close', { preventDefault() {} });
    this.#end();
  }

  #end(): void {
    if (this.isDestroyed()) return;
    for (const child of this.#children) child.destroy();
    open.delete(this);
    quietly(browser().devTools.send('Target.closeTarget', { targetId: this.#tab.id }));
    this.emit('closed');
    if (open.size === 0) setImmediate(() => windows.emit('all-closed'));
  }
}

/** In the middle of the screen, unless it has a place of its own. */
function boundsFor({ width = 800, height = 600, x, y }: WindowOptions): Rect {
  const screen = browser().displays[0]!.bounds;
  return {
    x: Math.round(x ?? screen.x + (screen.width - width) / 2),
    y: Math.round(y ?? screen.y + (screen.height - height) / 2),
    width,
    height,
  };
}
