import { readFileSync } from 'node:fs';
import { parseRecord } from '#core/lib/parseRecord.ts';
import { replaceFile } from './replaceFile.ts';

export interface SettingsFile<Values extends object> {
  get<Key extends keyof Values>(key: Key): Values[Key] | undefined;
  set<Key extends keyof Values>(key: Key, value: Values[Key]): void;
}

/**
 * Settings in a JSON file. It is read at every call, since people may edit it; one that cannot be read is left as it is,
 * and the call fails.
 */
export function openSettingsFile<Values extends object>(file: string): SettingsFile<Values> {
  function read(): Partial<Values> {
    let text: string;
    try {
      text = readFileSync(file, 'utf8');
    } catch (error) {
      if ((error as NodeJS.ErrnoException).code === 'ENOENT') return {};
      throw error;
    }
    const values = parseRecord<Values>(text);
    if (!values) throw new Error(`The settings in ${file} cannot be read. Mend the file or delete it.`);
    return values;
  }

  return {
    get: (key) => read()[key],
    set(key, value) {
      replaceFile(file, JSON.stringify({ ...read(), [key]: value }, undefined, 2));
    },
  };
}
