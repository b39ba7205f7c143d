/*
 * Checks the marks of three kinds of chat: a table for the chips of invoices and timers, then one
 * test for how a task finds its project. The table compares with `toMatchObject`, so a case names
 * just the fields it is about.
 */
import { expect, test } from 'vitest';
import { DEFAULT_CLIENT_COLOR } from '#core/lib/colors.ts';
import type { ChatEntry } from '#core/records/chatEntry.ts';
import { invoiceNumber } from '#testing/samples/invoice.ts';
import { chatMark } from './chatMark.ts';

/**
 * One digit more than fits: the chip keeps eight characters with the "#", hence "#1234567".
 */
const invoice_number = invoiceNumber('12345678');
const known = { name: 'Trail finder', acronym: 'KES', client_color: '#2E7D5B' };

test.each<[Partial<ChatEntry>, object]>([
  [
    { chat_type: 'invoice', invoice_number, status: 'sent' },
    { text: '#1234567', color: '#F59E0B', textColor: 'white' },
  ],
  [
    { chat_type: 'invoice', client_color: '#ffffff', status: 'paid' },
    { text: 'INV', color: '#ffffff', textColor: '#303030' },
  ],
  [{ chat_type: 'invoice', status: 'open' }, { color: DEFAULT_CLIENT_COLOR }],
  [
    { chat_type: 'timer', duration: 1800, owner_color: '#000000' },
    { text: '30m', textColor: 'white', title: 'Timer' },
  ],
  [
    { chat_type: 'timer', duration: 7200, project_name: 'Trail finder' },
    { text: '2h', title: 'Trail finder timer' },
  ],
])('%j has the chip %j', (entry, chip) => {
  expect(chatMark({ id: 5, ...entry }).chip).toMatchObject(chip);
});

test('a task shows its project, with the client’s colour before that of the project', () => {
  // With no acronym, project name or known project the mark is empty, not a badge with a blank
  // name.
  expect(chatMark({ id: 'a1' })).toEqual({});
  expect(chatMark({ id: 'a1' }, known).project).toMatchObject(known);
  // Fields fall back one by one: the acronym is the entry's own, the name comes from `known`.
  expect(chatMark({ id: 'a1', acronym: 'MAP' }, known, '#CD853F').project).toMatchObject({
    acronym: 'MAP',
    name: 'Trail finder',
    client_color: '#CD853F',
  });
});
