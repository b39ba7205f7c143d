import type { App } from './platform.ts';

/** Nobody waits longer for the program to end. */
const LONGEST_MS = 5000;

/** Holds the end of the program, its windows closed already, until `finish` is done. */
export function finishBeforeQuit(app: App, finish: () => Promise<void>): void {
  let finishing: Promise<void> | undefined;
  let isFinished = false;

  async function finishAndQuit(): Promise<void> {
    const limit = new Promise<void>((done) => setTimeout(done, LONGEST_MS));
    await Promise.race([finish(), limit]).catch((error) => console.error('[Background] Left unfinished:', error));
    isFinished = true;
    app.quit();
  }

  app.on('will-quit', (event) => {
    if (isFinished) return;
    event.preventDefault();
    finishing ??= finishAndQuit();
  });
}
