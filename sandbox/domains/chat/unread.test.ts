import { expect, test } from 'vitest';
import { daysFrom } from '../../daysFrom.ts';
import { demoSettings } from '../settings/demoSettings.ts';
import { demoChats } from './demo/demoChats.ts';
import { countUnread, unreadActivity, unreadMessages } from './unread.ts';

const days = daysFrom(new Date('2026-03-14T09:30:00Z'));
const records = { ...demoChats(days), ...demoSettings(days) };
const mara = { id: 1001, name: 'Mara Lindqvist' };

test('others’ messages count once they are newer than the last one seen in their room', () => {
  expect(unreadMessages(records, mara).map(({ id }) => id)).toEqual([
    ...['105', '323', '324', '403', '501'],
    ...['715', '723', '724', '725'],
    ...['801', '812', '813'],
  ]);
  // Without the bot's message and those of the ticket.
  expect(countUnread(records, mara)).toBe(9);
  expect(countUnread(records, { id: 1005, name: 'Ivo Dimov' })).toBe(0);
});

test('a bot counts when it mentions the person, or when the person wants it to', () => {
  const preferences = records.preferences.map((row) => ({ ...row, bot_messages_notify: true }));
  expect(countUnread({ ...records, preferences }, mara)).toBe(10);
  const messages = records.messages.map((row) =>
    row.id === '801' ? { ...row, message: '@Mara Lindqvist, done.' } : row,
  );
  expect(countUnread({ ...records, messages }, mara)).toBe(10);
});

test('deleted messages are never unread', () => {
  const messages = records.messages.map((row) => ({ ...row, deleted_at: days.day(0) }));
  expect(unreadMessages({ ...records, messages }, mara)).toEqual([]);
});

test('a change by somebody else is news until the person has looked at the task again', () => {
  expect(unreadActivity(records, mara).map(({ message }) => message)).toEqual([
    'Theo Okafor changed the estimate to 24 hours',
  ]);
  const seen = records.chatPlaces.map((place) => ({ ...place, last_seen_message_id: '725' }));
  expect(unreadActivity({ ...records, chatPlaces: seen }, mara)).toEqual([]);
});
