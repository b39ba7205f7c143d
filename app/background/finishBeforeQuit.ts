import type { App } from './platform.ts';

/** Nobody waits longer for the program to end. */
const LONGEST_MS = 5000;

/** Holds the program's end, its windows closed, until `finish` is done. It returns nothing when there is nothing to do. */
export function finishBeforeQuit(app: App, finish: () => Promise<void> | undefined): void {
  let finishing: Promise<void> | undefined;
  let isFinished = false;

  function end(): void {
    if (isFinished) return;
    isFinished = true;
    app.quit();
  }

  app.on('will-quit', (event) => {
    if (isFinished) return;
    if (!finishing) {
      finishing = finish();
      if (!finishing) return;
      finishing.then(end, end);
      setTimeout(end, LONGEST_MS);
    }
    event.preventDefault();
  });
}
