/*
 * Starts the notifications on a test platform that records what is shown and what is sent to the
 * window, while `send` plays the part of the page. The tests follow a message from the page to the
 * system, and a click back again.
 */
import { expect, test } from 'vitest';
import { createTestHost, createTestPlatform } from '#testing/testPlatform.ts';
import { startNotifications } from './notifications.ts';

// The data is passed on as it came, so null has to arrive as well.
test.each([{ link: '/invoices', taskId: null }, null])('a clicked notification hands %j back to the page', (data) => {
  const platform = createTestPlatform();
  const { notifications, send } = platform;
  startNotifications(createTestHost(platform, 'linux'));
  const [window] = platform.windows;
  send('show-notification', { title: 'Ana', body: 'The invoice is ready', data });
  expect(notifications).toMatchObject([{ text: { title: 'Ana', body: 'The invoice is ready' }, isShown: true }]);
  // Nothing goes to the page before the click.
  expect(window!.webContents.sent).toEqual([]);

  // Minimized first, so that the click has to restore the window and not just focus it.
  window!.state = 'minimized';
  notifications[0]!.emit('click');
  expect(window!.state).toBe('normal');
  expect(window!.focus).toHaveBeenCalledOnce();
  expect(window!.webContents.sent).toEqual([['notification-clicked', data]]);

  // A notification can outlive its window: the second click must neither throw nor send, so the
  // count stays at one.
  window!.destroy();
  notifications[0]!.emit('click');
  expect(window!.webContents.sent).toHaveLength(1);
});

// On Linux an ampersand is escaped even where it already begins an entity, so that readers see it
// as it was typed. The title stays unescaped on both systems.
test.each([
  ['linux', 'Is a &lt; b &amp; c &gt; d? &amp;amp;'],
  ['darwin', 'Is a < b & c > d? &amp;'],
] as const)('the system shows what was written: %s', (system, body) => {
  const platform = createTestPlatform();
  startNotifications(createTestHost(platform, system));
  platform.send('show-notification', { title: 'Ana & Ben', body: 'Is a < b & c > d? &amp;', data: null });
  expect(platform.notifications[0]!.text).toEqual({ title: 'Ana & Ben', body });
});

test('notifications stay until their reader has signed out', () => {
  const platform = createTestPlatform();
  const { notifications, send } = platform;
  startNotifications(createTestHost(platform, 'linux'));
  send('update-session', { userId: 1, token: 'a' });
  send('show-notification', { title: 'Ana', body: 'The invoice is ready', data: null });
  // A new token for the same user is no sign-out; only a change of userId closes what is shown.
  send('update-session', { userId: 1, token: 'b' });
  expect(notifications[0]!.isShown).toBe(true);
  send('update-session', null);
  expect(notifications[0]!.isShown).toBe(false);
});
