import { createHash } from 'node:crypto';
import { closeSync, mkdirSync, openSync, readFileSync, renameSync, statSync, writeFileSync } from 'node:fs';
import { dirname } from 'node:path';
import { Refusal } from './call.ts';
import { createDemo } from './createDemo.ts';
import { followChanges } from './followChanges.ts';
import type { Records } from './records.ts';

export interface Snapshot {
  readonly records: Records;
  readonly save: () => void;
  /** Saves nothing from now on: the file may belong to the next server. */
  readonly close: () => void;
}

/** Keeps the records in a file, so that a demo survives a restart, a killed server included. */
export function openSnapshot(file: string | undefined, now: Date, zone?: string): Snapshot {
  if (!file) return { records: createDemo(now, zone), save: () => {}, close: () => {} };
  const version = demoVersion();
  const records = load(file, version) ?? createDemo(now, zone);
  const changedLists = followChanges(records);
  /** Freezes what has come: whoever changes a record in place gets an error, instead of a change that is never saved. */
  const takeChanges = () => {
    const lists = changedLists();
    for (const list of lists) records[list].forEach(freeze);
    return lists;
  };
  takeChanges();
  /** The lists that have not changed since they were written, as bytes, which are quicker to write than text. */
  const written = new Map<string, Uint8Array>();
  let isSaved = true;
  let state = stateOf(file);
  let isOpen = true;
  return {
    records,
    save() {
      for (const list of takeChanges()) {
        written.delete(list);
        isSaved = false;
      }
      if (isSaved || !isOpen) return;
      if (![state, undefined].includes(stateOf(file))) {
        throw new Refusal(
          503,
          'Another local server has changed this demo. Stop one of them and start the other again.',
        );
      }
      const lists = Object.entries(records).flatMap(([list, rows], place) => {
        const bytes = written.get(list) ?? Buffer.from(JSON.stringify(rows));
        written.set(list, bytes);
        return [`${place ? ',' : ''}"${list}":`, bytes];
      });
      replaceFile(file, [`{"version":"${version}","records":{`, ...lists, '}}']);
      state = stateOf(file);
      isSaved = true;
    },
    close: () => void (isOpen = false),
  };
}

/** With all that it holds. */
function freeze(value: unknown): void {
  if (typeof value !== 'object' || value === null || Object.isFrozen(value)) return;
  Object.freeze(value);
  Object.values(value).forEach(freeze);
}

/** Writes a file whole or not at all. */
function replaceFile(file: string, parts: readonly (string | Uint8Array)[]): void {
  mkdirSync(dirname(file), { recursive: true });
  const next = openSync(`${file}.new`, 'w', 0o600);
  try {
    for (const part of parts) writeFileSync(next, part);
  } finally {
    closeSync(next);
  }
  renameSync(`${file}.new`, file);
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
    if (snapshot.version !== version) return undefined;
    const { records } = snapshot;
    // Sessions of earlier versions had no id.
    records.sessions = records.sessions.map((row) => ({ ...row, id: row.id ?? row.refresh_token }));
    return records;
  } catch {
    return undefined; // none yet, or not readable
  }
}
