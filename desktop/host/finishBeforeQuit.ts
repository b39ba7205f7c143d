import type { App } from './platform.ts';

/** Nobody waits longer for the program to end. */
const LONGEST_MS = 5000;

/**
 * Holds the end of the program, its windows closed already, until `work` is done. Returns what does it ahead of the end.
 */
export function finishBeforeQuit(app: App, work: () => Promise<void>): () => Promise<void> {
  let finishing: Promise<void> | undefined;
  let isFinished = false;

  async function finish(): Promise<void> {
    const limit = new Promise<void>((done) => setTimeout(done, LONGEST_MS));
    await Promise.race([work(), limit]).catch((error) => console.error('[Background] Left unfinished:', error));
  }

  async function finishAndQuit(): Promise<void> {
    await finish();
    isFinished = true;
    app.quit();
  }

  app.on('will-quit', (event) => {
    if (isFinished) return;
    event.preventDefault();
    finishing ??= finishAndQuit();
  });
  return finish;
}
