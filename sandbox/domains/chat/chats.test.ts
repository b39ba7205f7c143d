import { expect, test } from 'vitest';
import { signIn } from '../../signIn.ts';
import { startSandbox } from '../../startSandbox.ts';

test('everybody gets the unread counts of their own chats', async () => {
  const server = await startSandbox();
  const countsOf = async (user: number) => (await signIn(server, user))('GET new-chats/unread-counts');
  expect(await countsOf(1)).toMatchObject({ total_unread_messages: 9, unread_notification_exist: true });
  expect(await countsOf(4)).toMatchObject({ total_unread_messages: 3, unread_notification_exist: false });
  await server.close();
});
