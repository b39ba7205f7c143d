import { spawn } from 'node:child_process';
import { EventEmitter } from 'node:events';
import type { App } from '../host/platform.ts';
import { browser, startBrowser } from './browser.ts';
import { BrowserWindow, windows } from './browserWindow.ts';
import { quietly } from './devTools.ts';
import { openChild } from './openChild.ts';
import { openLinksWith } from './openLinksWith.ts';
import { productName, programFolder, userData, version } from './program.ts';
import { askToBeTheOnlyOne, letOthersStart } from './singleInstance.ts';

class StandInApp extends EventEmitter implements App {
  readonly isPackaged = false;
  #isQuitting = false;
  #ready: Promise<void> | undefined;
  /** This start's arguments have reached the program that runs already. */
  #handedOver: Promise<void> | undefined;

  constructor() {
    super();
    // As Electron does: a listener of the program's own takes the place of this one.
    this.on('window-all-closed', () => this.listenerCount('window-all-closed') === 1 && this.quit());
    windows.on('all-closed', () => (this.#isQuitting ? this.#end() : this.emit('window-all-closed')));
  }

  setName(): void {}

  setAppUserModelId(): void {}

  getName(): string {
    return productName;
  }

  getVersion(): string {
    return version;
  }

  getAppPath(): string {
    return programFolder;
  }

  getPath(): string {
    return userData;
  }

  requestSingleInstanceLock(): boolean {
    this.#handedOver = askToBeTheOnlyOne((argv) => this.emit('second-instance', {}, argv));
    return this.#handedOver === undefined;
  }

  releaseSingleInstanceLock(): void {
    letOthersStart();
  }

  setAsDefaultProtocolClient(scheme: string, path = process.execPath, args: readonly string[] = []): boolean {
    openLinksWith(scheme, [path, ...process.execArgv, ...args]);
    return true;
  }

  whenReady(): Promise<void> {
    process.once('SIGTERM', () => this.quit()).once('SIGINT', () => this.quit());
    return (this.#ready ??= startBrowser(openChild));
  }

  relaunch(): void {
    const again = [...process.execArgv, ...process.argv.slice(1)];
    spawn(process.execPath, again, { detached: true, stdio: 'ignore' }).unref();
  }

  quit(): void {
    if (this.#isQuitting || this.#isPrevented('before-quit')) return;
    this.#isQuitting = true;
    const open = BrowserWindow.getAllWindows();
    if (open.length === 0) void this.#end();
    for (const window of open) window.close();
  }

  async #end(): Promise<void> {
    this.#isQuitting = !this.#isPrevented('will-quit');
    if (!this.#isQuitting) return;
    await this.#handedOver;
    if (this.#ready) {
      await this.#ready;
      quietly(browser().devTools.send('Browser.close'));
      await browser().ended;
    }
    this.emit('quit', {}, 0);
    process.exit(0);
  }

  #isPrevented(event: 'before-quit' | 'will-quit'): boolean {
    let isPrevented = false;
    this.emit(event, { preventDefault: () => void (isPrevented = true) });
    return isPrevented;
  }
}

export const app = new StandInApp();
