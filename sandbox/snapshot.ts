import { createHash } from 'node:crypto';
import { mkdirSync, readFileSync, renameSync, writeFileSync } from 'node:fs';
import { dirname } from 'node:path';
import { createDemo, type Records } from './records.ts';

/** Keeps the records in a file, so that a demo survives a restart, a killed server included. */
export function openSnapshot(file: string | undefined, now: Date): { records: Records; save: () => void } {
  const fresh = createDemo(now);
  if (!file) return { records: fresh, save: () => {} };
  const version = demoVersion();
  const records = load(file, version) ?? fresh;
  let saved = '';
  return {
    records,
    save() {
      const text = JSON.stringify({ version, records });
      if (text === saved) return;
      mkdirSync(dirname(file), { recursive: true });
      writeFileSync(`${file}.new`, text, { mode: 0o600 });
      renameSync(`${file}.new`, file); // whole or not at all
      saved = text;
    },
  };
}

/** Changes with every record of the demo, so that no snapshot outlives the code that reads it. */
function demoVersion(): string {
  return createHash('sha256')
    .update(JSON.stringify(createDemo(new Date(0))))
    .digest('hex');
}

function load(file: string, version: string): Records | undefined {
  try {
    const snapshot = JSON.parse(readFileSync(file, 'utf8')) as { version: string; records: Records };
    return snapshot.version === version ? snapshot.records : undefined;
  } catch {
    return undefined; // none yet, or not readable
  }
}
