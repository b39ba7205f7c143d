import { expect, it } from 'vitest';
import type { ChatMessage } from '#core/records/chat.ts';
import { signIn } from '../../../signIn.ts';
import { startSandbox } from '../../../startSandbox.ts';
import { LONG_ROOM } from './addOldChats.ts';

it('fills a room and the lists, for measuring and for trying long ones', async () => {
  const server = await startSandbox({ chats: 100, messages: 200 });
  const mara = await signIn(server, 1);
  const lists = ['tasks', 'projects', 'invoices', 'timers'].map((type) =>
    mara<Record<string, readonly object[]>>(`GET new-chats/${type}`).then((answer) => answer[type]!.length),
  );
  expect(Math.min(...(await Promise.all(lists)))).toBeGreaterThan(5);

  const texts: string[] = [];
  for (let before = ''; ;) {
    const path = `GET project-messages/${LONG_ROOM.chat_id}`;
    const page = await mara<{ messages: ChatMessage[]; has_older: boolean }>(path, { before });
    texts.unshift(...page.messages.filter((row) => row.room_type === LONG_ROOM.room_type).map((row) => row.message));
    if (!page.has_older) break;
    before = page.messages[0]!.created_at;
  }
  expect(texts).toHaveLength(200);
  expect(texts[0]).toMatch(/^Message 1 of/);
  await server.close();
});
