import { expect, test } from 'vitest';
import { AI_ROOM } from '#core/records/chat.ts';
import { daysFrom } from '../../../daysFrom.ts';
import { taskId } from '../../../demoIds.ts';
import type { MessageRow } from '../chatRecords.ts';
import { demoChats } from './demoChats.ts';

const now = new Date('2026-03-14T00:10:00Z');
const { messages, chatPlaces, chatPins, directChats } = demoChats(daysFrom(now));

test('the chat of task 7 holds 25 messages of every kind', () => {
  const chat = messages.filter((message) => message.chat_id === taskId(7));
  const kinds: Record<string, (message: MessageRow) => unknown> = {
    mention: ({ message }) => message.startsWith('@Mara Lindqvist'),
    'formatted mention': ({ message }) => message.includes('data-type="mention"'),
    'reference to a task': ({ message }) => message.includes(`[#${taskId(2)}:`),
    reply: ({ reply_to_id }) => chat.some(({ id }) => id === reply_to_id),
    reaction: ({ reactions }) => Object.keys(reactions).length > 1,
    edited: ({ edited_at }) => edited_at,
    deleted: ({ deleted_at }) => deleted_at,
    file: ({ file_type }) => file_type === 'application/pdf',
    picture: ({ thumbnail }) => thumbnail,
    system: ({ type }) => type === 'system',
    client: ({ room_type }) => room_type === 201,
    bot: ({ is_bot, room_type }) => is_bot && room_type === AI_ROOM,
  };
  expect(chat).toHaveLength(25);
  expect(Object.keys(kinds).filter((kind) => !chat.some(kinds[kind]!))).toEqual([]);
});

test('every chat stands, and what points to a message or chat finds it', () => {
  const chats = new Set(messages.map((message) => `${message.chat_type} ${message.chat_id}`));
  for (const chat of ['direct 1', 'direct 2', 'invoice 1012', 'timer 2']) expect(chats).toContain(chat);
  for (const { id } of directChats) expect(chats).toContain(`direct ${id}`);
  for (const pin of chatPins) expect(chats).toContain(`${pin.chat_type} ${pin.chat_id}`);
  for (const place of chatPlaces) {
    const room = messages.filter(
      (message) => message.chat_id === place.chat_id && message.room_type === place.room_type,
    );
    expect(room, JSON.stringify(place)).not.toHaveLength(0);
    if (place.last_seen_message_id !== null) expect(room.map(({ id }) => id)).toContain(place.last_seen_message_id);
  }
  expect(messages.filter(({ timestamp }) => timestamp > now.getTime())).toEqual([]);
});
