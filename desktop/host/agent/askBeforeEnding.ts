import { listed } from '#core/lib/listed.ts';
import { withoutDirectionMarks } from '#core/lib/withoutDirectionMarks.ts';
import type { Host } from '../host.ts';
import type { Window } from '../platform.ts';

const [STAY, END] = [0, 1];

interface Agents {
  /** Titles of the tasks that they work on. */
  tasksAtWork(): readonly string[];
  stopAll(): Promise<void>;
}

/** Asks before the program ends while agents are at work, since they end with it. */
export function askBeforeEnding({ platform, system, mainWindow }: Host, agents: Agents) {
  const { app, dialog, powerMonitor } = platform;
  let asking: Promise<boolean> | undefined;
  /** Nobody may be there to answer, and the system waits for no answer. */
  let isSystemEnding = false;

  const hasToAsk = () => !isSystemEnding && agents.tasksAtWork().length > 0;

  async function ask(): Promise<boolean> {
    const window = mainWindow.current();
    if (window) mainWindow.show();
    const titles = agents.tasksAtWork().map((title) => `"${withoutDirectionMarks(title)}"`);
    const { response } = await dialog.showMessageBox(window, {
      type: 'question',
      message: `Claude is still working on ${listed(titles)}.`,
      detail: 'It stops when Tallowmere closes, wherever it is by then.',
      buttons: ['Stay open', 'Stop Claude and close'],
      defaultId: STAY,
      cancelId: STAY,
    });
    if (response !== END) return false;
    void agents.stopAll(); // the program waits for that before it ends
    return true;
  }

  /** Whether the program may end. Once it may, no agent is at work any more. */
  async function mayEnd(): Promise<boolean> {
    if (!hasToAsk()) return true;
    return (asking ??= ask().finally(() => (asking = undefined)));
  }

  /** Holds a step that would end the program, until the person agrees to it. */
  function hold(event: { preventDefault(): void }, step: () => void): void {
    if (!hasToAsk()) return;
    event.preventDefault();
    void mayEnd().then((agreed) => agreed && step());
  }

  function endWithSystem(): void {
    isSystemEnding = true;
    app.quit();
  }

  app.on('before-quit', (event) => {
    // Without a window, only macOS lets a program go on.
    if (system === 'darwin' || mainWindow.current()) hold(event, () => app.quit());
  });
  powerMonitor.on('shutdown', (event) => {
    event?.preventDefault();
    endWithSystem();
  });

  return {
    mayEnd,
    endWithSystem,
    /** To be called with the program's window: its end is the program's, but for macOS. */
    follow(window: Window): void {
      if (system !== 'darwin') window.on('close', (event) => hold(event, () => window.close()));
      window.on('session-end', () => {
        isSystemEnding = true;
        void agents.stopAll();
      });
    },
  };
}
