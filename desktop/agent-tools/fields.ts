/*
 * Narrows unknown values to records or lists of records, with an empty one for whatever does not
 * fit.
 */
import { isRecord } from '#core/lib/parseRecord.ts';

export type Fields = Readonly<Record<string, unknown>>;

export function fieldsOf(value: unknown): Fields {
  return isRecord(value) ? value : {};
}

export function listOf(value: unknown): readonly Fields[] {
  return Array.isArray(value) ? value.map(fieldsOf) : [];
}
