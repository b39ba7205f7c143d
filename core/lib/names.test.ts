/*
 * Checks the functions that shorten or lay out names, project titles, phone numbers and timer
 * notes for display. Each row of the table pairs a finished result with the text expected, so a
 * single test body serves functions with different parameters. The invoice's name has its own
 * test, as it is put together from an invoice and its lines.
 */
import { expect, test } from 'vitest';
import {
  capitalize,
  formatClientProjectTitle,
  formatPhone,
  getNameReduction,
  shortProjectName,
  getTimerNotes,
  invoiceDisplayName,
} from './names.ts';

// The calls run while the table is built, so one that throws stops the file from loading instead
// of failing a single case. The name with 500,000 accented letters stays quick because the
// initials are taken from its first 200 characters.
test.each([
  [getNameReduction("mary-jane o'neil"), 'MO'],
  [shortProjectName({ name: '***', acronym: '' }), '**'],
  [shortProjectName({ name: '', acronym: null }), '?'],
  [getNameReduction('Ada  King Lovelace'), 'AK'],
  [getNameReduction('Émile Zola'), 'ÉZ'],
  [getNameReduction('E\u0301mile Zola'), 'ÉZ'], // as macOS writes it
  [getNameReduction('Юлия Ким'), 'ЮК'],
  [getNameReduction('王小明'), '王'],
  [getNameReduction('김 민수'), '김민'],
  [getNameReduction('प्रिया शर्मा'), 'प्रिश'],
  [getNameReduction('محمد علي'), 'م\u200cع'],
  [getNameReduction('❤️ Ada 🚀 King'), 'AK'],
  [getNameReduction(`Z${'\u0335'.repeat(20)}oe King`), 'Z\u0335\u0335K'],
  [getNameReduction(`Zoe ${'e\u0301'.repeat(500_000)}`), 'ZÉ'],
  [getNameReduction(null), ''],
  [capitalize('on  HOLD now'), 'On  Hold Now'],
  [formatClientProjectTitle(' Acme ', 'acme'), 'Acme'],
  [formatClientProjectTitle('Acme', 'Shop', ': '), 'Acme: Shop'],
  [formatClientProjectTitle(undefined, ' Shop '), 'Shop'],
  [formatClientProjectTitle('Acme', null), 'Acme'],
  [formatPhone(' 555 123 4567 '), '(555) 123-4567'],
  [formatPhone('1-555-123-4567'), '+1 (555) 123-4567'],
  [formatPhone('2-555-123-4567'), '2-555-123-4567'],
  [formatPhone('+47 22 33 44 55'), '+47 22 33 44 55'],
  [formatPhone(' 12345 '), '12345'],
  [formatPhone(null), ''],
  [getTimerNotes('null') + getTimerNotes('&#8203;') + getTimerNotes(null), ''],
  [getTimerNotes(' kept '), ' kept '],
])('case %#: %s', (shown, expected) => {
  expect(shown).toBe(expected);
});

test('an invoice is named after its client and the distinct projects of its lines', () => {
  const invoice = { invoice_id: '1001', client: { name: 'Acme' } };
  // The null is filtered out and the second "Shop" dropped by a Set, which keeps the order of
  // first appearance.
  const lines = ['Shop', null, 'App', 'Shop'].map((projectname) => ({ projectname }));
  expect(invoiceDisplayName(invoice, lines)).toBe('Invoice #1001 Acme - Shop _ App');
  // Without a client the name ends in a space, which the final trim removes.
  expect(invoiceDisplayName({ invoice_id: '1001', client: null })).toBe('Invoice #1001');
});
