import type { Answers } from './channels.ts';
import { parseDeepLink } from './parseDeepLink.ts';
import type { Platform } from './platform.ts';
import type { MainWindow } from './window/mainWindow.ts';

export type DeepLinks = ReturnType<typeof followDeepLinks>;

/**
 * Brings the window to the person who follows a link of ours, and the link's task to its page. The latest task that came
 * before the page asked for it is kept until then.
 */
export function followDeepLinks({ app }: Platform, mainWindow: MainWindow, argv: readonly string[]) {
  let pending = parseDeepLink(linkIn(argv));
  let hasPageAsked = false;

  function follow(taskId: string | undefined): void {
    if (taskId && !(hasPageAsked && mainWindow.tell('deep-link', { taskId }))) pending = taskId;
    mainWindow.show();
  }

  // macOS tells of links in this way, the other systems start the program once more.
  app.on('open-url', (event, url) => {
    event.preventDefault();
    const taskId = parseDeepLink(url);
    if (taskId) follow(taskId);
  });
  app.on('second-instance', (_event, laterArgv) => follow(parseDeepLink(linkIn(laterArgv))));

  const answers = {
    'get-pending-deep-link': () => {
      const taskId = pending ?? null;
      pending = undefined;
      hasPageAsked = true;
      return taskId;
    },
  } satisfies Partial<Answers>;

  /** A new page hears nothing before it has asked. */
  const awaitPage = () => void (hasPageAsked = false);
  return { answers, awaitPage };
}

function linkIn(argv: readonly string[]): string | undefined {
  return argv.find((argument) => argument.startsWith('tallowmere://'));
}
