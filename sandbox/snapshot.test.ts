import { mkdtempSync, readFileSync, rmSync } from 'node:fs';
import { tmpdir } from 'node:os';
import { join } from 'node:path';
import { afterEach, expect, it } from 'vitest';
import { openSnapshot } from './snapshot.ts';

const folder = mkdtempSync(join(tmpdir(), 'snapshot-'));
afterEach(() => rmSync(folder, { recursive: true }));

it('never writes over what another server has saved', () => {
  const file = join(folder, 'demo.json');
  const open = () => openSnapshot(file, new Date('2026-03-02T10:00:00Z'));
  const [first, second] = [open(), open()];
  first.records.mails.pop();
  first.save();
  const saved = readFileSync(file, 'utf8');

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
