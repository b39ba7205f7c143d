import { createHash } from 'node:crypto';
import { mkdirSync, readFileSync, renameSync, statSync, writeFileSync } from 'node:fs';
import { dirname } from 'node:path';
import { Refusal } from './call.ts';
import { createDemo } from './createDemo.ts';
import type { Records } from './records.ts';

export interface Snapshot {
  readonly records: Records;
  readonly save: () => void;
  /** Saves nothing from now on: the file may belong to the next server. */
  readonly close: () => void;
}

/** Keeps the records in a file, so that a demo survives a restart, a killed server included. */
export function openSnapshot(file: string | undefined, now: Date, zone?: string): Snapshot {
  const fresh = createDemo(now, zone);
  if (!file) return { records: fresh, save: () => {}, close: () => {} };
  const version = demoVersion();
  const records = load(file, version) ?? fresh;
  const write = () => JSON.stringify({ version, records });
  let saved = write();
  let state = stateOf(file);
  let isOpen = true;
  return {
    records,
    save() {
      const text = write();
      if (text === saved || !isOpen) return;
      if (![state, undefined].includes(stateOf(file))) {
        throw new Refusal(
          503,
          'Another local server has changed this demo. Stop one of them and start the other again.',
        );
      }
      mkdirSync(dirname(file), { recursive: true });
      writeFileSync(`${file}.new`, text, { mode: 0o600 });
      renameSync(`${file}.new`, file); // whole or not at all
      state = stateOf(file);
      saved = text;
    },
    close: () => void (isOpen = false),
  };
}

/** Tells one writing of a file from another; none while there is no file. */
function stateOf(file: string): string | undefined {
  const found = statSync(file, { throwIfNoEntry: false });
  return found && `${found.ino} ${found.mtimeMs}`;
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
