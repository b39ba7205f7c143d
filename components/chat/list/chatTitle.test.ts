/*
 * Sets entries of several kinds beside the title that `chatTitle` must give them. The cases cover
 * names that are there, names that are missing, and the text "null", which counts as missing.
 */
import { expect, test } from 'vitest';
import type { ChatEntry } from '#core/records/chatEntry.ts';
import { invoiceNumber } from '#testing/samples/invoice.ts';
import { chatTitle } from './chatTitle.ts';

const person = (name: string, id = 1) => ({ id, name, color: null, avatar: null });
/**
 * The cases spread this and change dates or client. The number shows only when both the client's
 * name and the period are missing, as in "#1012".
 */
const invoice = { chat_type: 'invoice', client_name: 'Birch', invoice_number: invoiceNumber('1012') } as const;

// Among the invoices, two dates in one month name it once, and an end that can't be read, "soon",
// leaves the month of the start. A timer titled "Timer" does not repeat that word.
test.each<[Partial<ChatEntry>, string]>([
  [{ title: 'Fix the map' }, 'Fix the map'],
  [{ title: 'null' }, 'Untitled'],
  [{ title: 'Fix the map', display_name: 'Map' }, 'Map'],
  [{ chat_type: 'direct', display_name: 'null', participants: [person('Priya Nair')] }, 'Priya Nair'],
  [{ chat_type: 'direct', participants: [] }, 'Untitled'],
  [
    { chat_type: 'group', title: 'null', participants: [person('Priya Nair'), person('Theo Okafor', 2)] },
    'Priya, Theo',
  ],
  [{ chat_type: 'group', title: 'Trail map', participants: [person('Priya Nair')] }, 'Trail map'],
  [{ chat_type: 'group' }, 'Group Chat'],
  [{ chat_type: 'project', title: 'Old', project_name: 'Trail finder' }, 'Trail finder'],
  [{ ...invoice, start_date: '2026-01-05', end_date: '2026-03-31' }, 'Birch · Jan - Mar 2026'],
  [{ ...invoice, start_date: '2025-12-01', end_date: '2026-01-31' }, 'Birch · Dec 2025 - Jan 2026'],
  [{ ...invoice, start_date: '2026-01-01', end_date: '2026-01-31' }, 'Birch · Jan 2026'],
  [{ ...invoice, start_date: '2026-01-01', end_date: 'soon' }, 'Birch · Jan 2026'],
  [{ ...invoice, client_name: null }, '#1012'],
  [{ chat_type: 'timer', title: 'Timer' }, 'Timer'],
  [{ chat_type: 'timer', title: 'Fix the map', owner_name: 'Mara' }, 'Mara · Fix the map'],
])('%j is called %s', (entry, title) => {
  expect(chatTitle({ id: 5, ...entry })).toBe(title);
});
