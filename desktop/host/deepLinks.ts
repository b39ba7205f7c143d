import type { Answers } from './channels.ts';
import { parseDeepLink } from './parseDeepLink.ts';
import type { Platform } from './platform.ts';
import type { MainWindow } from './window/mainWindow.ts';

/** Brings the window to the person who follows a link of ours, and the link's task to its page. */
export function followDeepLinks({ app }: Platform, mainWindow: MainWindow, argv: readonly string[]) {
  /** The task of a link that came before the window, whose page asks for it. */
  let pending = parseDeepLink(linkIn(argv));

  function follow(taskId: string | undefined): void {
    if (taskId) {
      const hasWindow = mainWindow.current() !== undefined;
      pending = hasWindow ? undefined : taskId;
      if (hasWindow) mainWindow.deliver('deep-link', { taskId });
    }
    mainWindow.show();
  }

  // macOS tells of links in this way, the other systems start the program once more.
  app.on('open-url', (event, url) => {
    event.preventDefault();
    const taskId = parseDeepLink(url);
    if (taskId) follow(taskId);
  });
  app.on('second-instance', (_event, laterArgv) => follow(parseDeepLink(linkIn(laterArgv))));

  return {
    'get-pending-deep-link': () => {
      const taskId = pending ?? null;
      pending = undefined;
      return taskId;
    },
  } satisfies Partial<Answers>;
}

function linkIn(argv: readonly string[]): string | undefined {
  return argv.find((argument) => argument.startsWith('tallowmere://'));
}
