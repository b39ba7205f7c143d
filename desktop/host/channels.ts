import type { DesktopRequests, ToDesktop } from '#core/desktop/messages.ts';
import type { Platform, Sender } from './platform.ts';

/** The program's side of the page's requests. What is thrown is answered as a failure. */
export type Answers = {
  readonly [Channel in keyof DesktopRequests]: (
    ...args: Parameters<DesktopRequests[Channel]>
  ) => ReturnType<DesktopRequests[Channel]> | Promise<ReturnType<DesktopRequests[Channel]>>;
};

/** Their answers tell a failure under `message`; all others under `error`. */
const TELLING_MESSAGE: readonly string[] = [
  'git-discard-files',
  'git-stash-files',
  'claude-start-session',
  'claude-stop-session',
] satisfies (keyof Answers)[];

export type Channels = ReturnType<typeof openChannels>;

/** The program's ends of the bridge. They hear our own page alone. */
export function openChannels({ ipcMain }: Pick<Platform, 'ipcMain'>, isOurs: (sender: Sender) => boolean) {
  function answer(answers: Answers): void {
    for (const [channel, give] of Object.entries(answers)) {
      ipcMain.handle(channel, async (sender, ...args) => {
        if (!isOurs(sender)) throw new Error('Not allowed');
        try {
          return await (give as (...args: unknown[]) => unknown)(...args);
        } catch (error) {
          const text = error instanceof Error ? error.message : String(error);
          return { success: false, [TELLING_MESSAGE.includes(channel) ? 'message' : 'error']: text };
        }
      });
    }
  }

  function subscribe<Channel extends keyof ToDesktop>(
    channel: Channel,
    take: (message: ToDesktop[Channel]) => void,
  ): void {
    ipcMain.on(channel, (sender, message) => isOurs(sender) && take(message as ToDesktop[Channel]));
  }

  return { answer, subscribe };
}
