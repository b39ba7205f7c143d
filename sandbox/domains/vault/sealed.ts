import { readFields, Unreadable } from '../../sentFields.ts';

const BASE64 = /^(?:[a-z\d+/]{4})*(?:[a-z\d+/]{2}==|[a-z\d+/]{3}=)?$/i;
/** Bytes that sealing adds to every value. */
const SEAL = 16;

type Readers = Readonly<Record<string, (value: unknown) => unknown>>;

/** Reads fields that must all be there. What is not sealed is refused, so that no secret is ever stored open. */
export function readSealed<Fields extends Readers>(fields: Fields, sent: Readonly<Record<string, unknown>>) {
  const all = Object.fromEntries(Object.keys(fields).map((name) => [name, sent[name] ?? null]));
  return readFields(fields, all) as { readonly [Name in keyof Fields]: ReturnType<Fields[Name]> };
}

/** A key, nonce or salt of so many bytes, as base64 text. */
export const keyOf = (bytes: number) => (value: unknown) => base64(value, (length) => length === bytes);

export const sealedValue = (value: unknown) => base64(value, (length) => length > SEAL);

export const nonce = keyOf(24);

/** A vault's key, sealed for one person. A broken one would keep its person out for good, since keys are not replaced. */
export function wrappedKey(value: unknown): string {
  if (typeof value !== 'string') throw new Unreadable();
  let record: Readonly<Record<string, unknown>> | null;
  try {
    record = JSON.parse(value);
  } catch {
    throw new Unreadable();
  }
  sealedValue(record?.encrypted);
  nonce(record?.nonce);
  keyOf(32)(record?.sender_public_key);
  return value;
}

function base64(value: unknown, fits: (length: number) => boolean): string {
  if (typeof value !== 'string' || !BASE64.test(value) || !fits(Buffer.from(value, 'base64').length)) {
    throw new Unreadable();
  }
  return value;
}
