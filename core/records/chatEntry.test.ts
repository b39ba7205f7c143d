import { expect, test } from 'vitest';
import { pinnedChat } from './chatEntry.ts';
import { list } from './record.ts';

test('a pin that this version cannot open is left out, and what is no name counts as none', () => {
  const sent = [
    { chat_type: 'note', chat_id: 1 },
    { chat_type: 'task', chat_id: {} },
    { chat_type: 'task', chat_id: 'a', title: {}, acronym: 7 },
  ];
  const read = list(pinnedChat).read(sent, () => {}, '');
  expect(read).toMatchObject([{ chat_type: 'task', chat_id: 'a', title: null, acronym: '7' }]);
});
