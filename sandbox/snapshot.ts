import { mkdirSync, readFileSync, renameSync, writeFileSync } from 'node:fs';
import { dirname } from 'node:path';
import type { Records } from './records.ts';

/** Keeps the records in a file, so that a demo survives a restart, a killed server included. */
export function openSnapshot(file: string | undefined, fresh: Records): { records: Records; save: () => void } {
  if (!file) return { records: fresh, save: () => {} };
  const records = load(file, fresh) ?? fresh;
  return {
    records,
    save() {
      mkdirSync(dirname(file), { recursive: true });
      writeFileSync(`${file}.new`, JSON.stringify(records), { mode: 0o600 });
      renameSync(`${file}.new`, file); // whole or not at all
    },
  };
}

/** None when there is no file, or one of a version that kept other lists. */
function load(file: string, fresh: Records): Records | undefined {
  try {
    const records = JSON.parse(readFileSync(file, 'utf8')) as Records;
    const lists = (of: Records) => Object.keys(of).toSorted().join();
    return lists(records) === lists(fresh) ? records : undefined;
  } catch {
    return undefined;
  }
}
