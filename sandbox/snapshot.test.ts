/*
 * Checks that reopening a snapshot gives the records as last saved, and that a save writes only
 * after a change and never over another server's file. Each `open` stands for a server with its
 * own records over one shared path. Where there is no file yet, the demo starts from a fixed time.
 */
import { existsSync, mkdtempSync, readFileSync, rmSync, statSync } from 'node:fs';
import { tmpdir } from 'node:os';
import { join } from 'node:path';
import { afterEach, expect, it } from 'vitest';
import type { Records } from './records.ts';
import { change } from './rows.ts';
import { openSnapshot } from './snapshot.ts';

const folder = mkdtempSync(join(tmpdir(), 'snapshot-'));
const file = join(folder, 'demo.json');
const open = () => openSnapshot(file, new Date('2026-03-02T10:00:00Z'));
// The folder goes after each test; a later save makes it again.
afterEach(() => rmSync(folder, { recursive: true, force: true }));

it.each<[string, (records: Records) => void]>([
  ['adds a record', ({ slips }) => void slips.push({ ...slips[0]!, scheduled_for: '2026-03-01' })],
  ['replaces one', ({ tasks }) => void change(tasks, tasks[3]!, { title: 'Show the tide' })],
  ['removes one', ({ leads }) => void leads.shift()],
  ['replaces a list', (records) => void (records.timers = records.timers.slice(9))],
  ['only puts a list in another order', ({ tags }) => void tags.reverse()],
])('keeps what a request has changed that %s', (_, act) => {
  const { records, save } = open();
  save();
  expect(existsSync(file)).toBe(false); // nothing has changed yet
  // The write that follows caches the bytes of each list, so the next one proves that `act` drops
  // those of its own.
  records.mails.pop();
  save();
  act(records);
  save();
  expect(open().records).toEqual(records);
  // A rewrite would rename a new file into place and show here.
  const { mtimeNs, ino } = statSync(file, { bigint: true });
  save();
  expect(statSync(file, { bigint: true })).toMatchObject({ mtimeNs, ino });
});

it('refuses to change a record in place, which would not be saved', () => {
  const [books] = open().records.quickbooks;
  expect(() => Object.assign(books!, { connected_at: null })).toThrow(TypeError);
  expect(() => Object.assign(books!.customerLinks, { length: 0 })).toThrow(TypeError);
});

it('never writes over what another server has saved', () => {
  const [first, second] = [open(), open()];
  first.records.mails.pop();
  first.save();
  const saved = readFileSync(file, 'utf8');

  // `second` opened before there was a file, so the one that `first` wrote counts as foreign.
  second.records.slips.pop();
  expect(() => second.save()).toThrow(/Another local server/);
  first.close();
  first.records.leads.pop();
  first.save(); // a request that outlived its server
  expect(readFileSync(file, 'utf8')).toBe(saved);

  const third = open();
  third.records.leads.pop();
  third.save();
  expect(readFileSync(file, 'utf8')).not.toBe(saved);
});
