import { NO_ADDRESS, typedAddress } from '#core/lib/linkAddress.ts';
import { roundToCents } from '#core/lib/money.ts';
import { readDay } from '#core/lib/time.ts';
import { invalid } from './call.ts';

/** Thrown by a reader that cannot take a value; says why, in words for whoever filled the field in. */
export class Unreadable extends Error {}

/** Reads one field, which comes as JSON or as the text of a form. */
type Readers = Readonly<Record<string, (value: unknown) => unknown>>;

type Read<Fields extends Readers> = { -readonly [Name in keyof Fields]?: ReturnType<Fields[Name]> };

/** The fields that were sent, read. Refuses the unreadable ones together, each with its reason. */
export function readFields<Fields extends Readers>(
  readers: Fields,
  sent: Readonly<Record<string, unknown>>,
): Read<Fields> {
  const fields: Record<string, unknown> = {};
  const errors: Record<string, string[]> = {};
  for (const [name, read] of Object.entries(readers)) {
    if (sent[name] === undefined) continue;
    try {
      fields[name] = read(sent[name]);
    } catch (error) {
      if (!(error instanceof Unreadable)) throw error;
      errors[name] = [error.message || `The ${name.replaceAll('_', ' ')} is missing or not valid.`];
    }
  }
  if (Object.keys(errors).length > 0) throw invalid(errors);
  return fields as Read<Fields>;
}

export const isEmpty = (value: unknown) => value === null || value === undefined || value === '' || value === false;

export const isYes = (value: unknown) => [true, 1, '1', 'true'].some((yes) => yes === value);

/** Text as it was written. */
export const text = (value: unknown) => (isEmpty(value) ? null : String(value));

/** Text without the blanks around it. */
export const line = (value: unknown) => text(value)?.trim() || null;

/** Whether a value can be the id of a record that a page has made. */
export const isUuid = (value: unknown) =>
  /^[\da-f]{8}-[\da-f]{4}-[\da-f]{4}-[\da-f]{4}-[\da-f]{12}$/i.test(String(value));

/** A link that pages may open. People leave the protocol out. */
export function webAddress(value: unknown): string {
  const address = typedAddress(String(value ?? ''));
  if (!address) throw new Unreadable(NO_ADDRESS);
  return address;
}

/** Money, hours or a count. */
export function amount(value: unknown): number | null {
  if (isEmpty(value)) return null;
  const number = Number(value);
  if (!(number >= 0 && number < Infinity)) throw new Unreadable();
  return number;
}

/** Dollars in whole cents; none are 0. */
export function dollars(value: unknown): number {
  const sum = amount(value) ?? 0;
  if (Math.abs(roundToCents(sum) - sum) > 1e-6) throw new Unreadable('Enter dollars with at most two decimals.');
  return roundToCents(sum);
}

export function oneOf<Value extends string>(...values: readonly Value[]): (value: unknown) => Value {
  return (value) => required(values.find((candidate) => candidate === value));
}

export function required<Value>(value: Value | null | undefined): Value {
  if (value === null || value === undefined) throw new Unreadable();
  return value;
}

/** A reader that also takes no value. */
export function orNone<Value>(read: (value: unknown) => Value): (value: unknown) => Value | null {
  return (value) => (isEmpty(value) ? null : read(value));
}

/** A day of the calendar, "YYYY-MM-DD". */
export function day(value: unknown): string | null {
  if (isEmpty(value)) return null;
  const [found] = /^\d{4}-\d\d-\d\d/.exec(String(value)) ?? [];
  if (!found || !readDay(found)) throw new Unreadable();
  return found;
}

/** A month of the calendar, "YYYY-MM". */
export function month(value: unknown): string | null {
  if (isEmpty(value)) return null;
  if (!/^\d{4}-(0[1-9]|1[0-2])$/.test(String(value))) throw new Unreadable();
  return String(value);
}

/** A moment in UTC, "YYYY-MM-DD HH:mm:ss". */
export function instant(value: unknown): string {
  const isInstant = /^\d{4}-\d\d-\d\d \d\d:\d\d:\d\d$/.test(String(value));
  if (!isInstant || Number.isNaN(Date.parse(`${String(value)}Z`))) throw new Unreadable();
  return String(value);
}
