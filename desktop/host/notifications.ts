import { escapeMarkup } from './escapeMarkup.ts';
import type { Host } from './host.ts';
import type { Platform } from './platform.ts';

type Shown = InstanceType<Platform['Notification']>;

/** Electron forgets a notification nobody holds, and its click with it; systems keep about this many. */
const HELD = 100;

/** Shows the notifications that the page asks for. A click brings the window forward, and the page what it gave along. */
export function startNotifications({ platform: { Notification }, system, mainWindow, subscribe }: Host): void {
  let shown: Shown[] = [];
  let userId: number | undefined;
  // The system would go on showing the messages of somebody who has left.
  subscribe('update-session', (session) => {
    if (userId !== undefined && session?.userId !== userId) {
      for (const notification of shown) notification.close();
      shown = [];
    }
    userId = session?.userId;
  });
  subscribe('show-notification', ({ title, body: text, data }) => {
    // Linux reads the body as markup, and the title as it is: "a < b" would show nothing, or only "a".
    const body = system === 'linux' ? escapeMarkup(text) : text;
    const notification = new Notification({ title, body });
    notification.on('click', () => {
      mainWindow.show();
      mainWindow.deliver('notification-clicked', data);
    });
    notification.show();
    shown.push(notification);
    if (shown.length > HELD) shown.shift();
  });
}
