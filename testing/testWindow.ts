import { EventEmitter } from 'node:events';
import { vi } from 'vitest';
import type { Image, Page, Rect, UnderPointer, Window, WindowOptions } from '#desktop/host/platform.ts';

/** As Electron's events, it cannot be prevented by a function taken out of it. */
export class TestEvent {
  #isPrevented = false;

  get isPrevented(): boolean {
    return this.#isPrevented;
  }
  preventDefault(): void {
    this.#isPrevented = true;
  }
}

export class TestPage extends EventEmitter implements Page {
  /** Channel and payloads of each message that the program sent. */
  readonly sent: unknown[][] = [];
  /** What the page may do; nobody has decided yet. */
  decidePermission: Parameters<Page['session']['setPermissionRequestHandler']>[0] = (_page, _permission, answer) =>
    answer(true);
  checkPermission: Parameters<Page['session']['setPermissionCheckHandler']>[0] = () => true;
  readonly session = Object.assign(new EventEmitter(), {
    webRequest: { onBeforeSendHeaders: vi.fn<Page['session']['webRequest']['onBeforeSendHeaders']>() },
    setPermissionRequestHandler: (decide: TestPage['decidePermission']) => void (this.decidePermission = decide),
    setPermissionCheckHandler: (decide: TestPage['checkPermission']) => void (this.checkPermission = decide),
  });
  /** What becomes of a window that the page wants to open. */
  decide: Parameters<Page['setWindowOpenHandler']>[0] = () => ({ action: 'allow' });

  send(...message: unknown[]): void {
    this.sent.push(message);
  }
  setWindowOpenHandler(decide: TestPage['decide']): void {
    this.decide = decide;
  }
  /** The person presses a button of the mouse, a key, or a finger on the screen. */
  press(type = 'mouseDown'): void {
    this.emit('input-event', {}, { type });
  }
  /** A link, a script or a server leads the page, or a frame within it, to an address. Tells whether it got there. */
  goTo(url: string, { by = 'will-navigate', isMainFrame = true } = {}): boolean {
    this.emit('did-start-navigation', { isMainFrame, isSameDocument: false });
    const event = Object.assign(new TestEvent(), { url, isMainFrame });
    this.emit(by, event);
    if (isMainFrame && !event.isPrevented) this.emit('did-navigate');
    this.emit('did-stop-loading');
    return !event.isPrevented;
  }
  rightClick(under: Partial<UnderPointer>): void {
    const editFlags = { canCut: false, canCopy: false, canPaste: false, canSelectAll: false };
    this.emit('context-menu', {}, { linkURL: '', selectionText: '', isEditable: false, editFlags, ...under });
  }
}

export class TestWindow extends EventEmitter implements Window {
  readonly webContents = new TestPage();
  readonly loadURL = vi.fn<(url: string) => Promise<void>>(async () => {});
  readonly setOverlayIcon = vi.fn<(image: Image | null, description: string) => void>();
  readonly flashFrame = vi.fn<(on: boolean) => void>();
  readonly show = vi.fn<() => void>();
  readonly focus = vi.fn<() => void>();
  readonly restore = vi.fn<() => void>(() => (this.state = 'normal'));
  state: 'normal' | 'minimized' | 'maximized' = 'normal';
  bounds: Rect;
  #isDestroyed = false;

  constructor(readonly options: WindowOptions) {
    super();
    const { x = 0, y = 0, width = 800, height = 600 } = options;
    this.bounds = { x, y, width, height };
  }
  getBounds = () => this.bounds;
  isMinimized = () => this.state === 'minimized';
  isMaximized = () => this.state === 'maximized';
  isDestroyed = () => this.#isDestroyed;
  close(): void {
    if (this.#isDestroyed) return;
    const event = new TestEvent();
    this.emit('close', event);
    if (!event.isPrevented) this.destroy();
  }
  destroy(): void {
    if (this.#isDestroyed) return;
    this.#isDestroyed = true;
    this.emit('closed');
  }
}
