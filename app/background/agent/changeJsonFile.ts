import { constants, copyFileSync, existsSync, readFileSync } from 'node:fs';
import { isDeepStrictEqual } from 'node:util';
import { replaceFile } from '../replaceFile.ts';
import { type Fields, parseFields } from './parseFields.ts';

/** Ends the name of a copy, before the time at which it was made. */
export const UNREADABLE = '.unreadable-';

/**
 * Changes the fields of a JSON file, or begins it. One that is no JSON record is begun anew, and what it held is kept
 * beside it. Nothing is written when nothing changes.
 */
export function changeJsonFile(file: string, change: (fields: Fields) => Fields): void {
  const text = existsSync(file) ? readFileSync(file, 'utf8') : '';
  const fields = parseFields(text);
  if (!fields && text.trim()) copyFileSync(file, `${file}${UNREADABLE}${Date.now()}`, constants.COPYFILE_EXCL);
  const changed = change(fields ?? {});
  if (!isDeepStrictEqual(changed, fields)) replaceFile(file, `${JSON.stringify(changed, undefined, 2)}\n`);
}
