import { arraysEqual } from '#core/lib/equality.ts';

/** How a value stands in a page's address, under a key that may occur more than once. */
export interface AddressKey<Value> {
  /** `query` is for who must know whether the address says other things. */
  read(given: readonly string[], query: URLSearchParams): Value;
  /** None where the address need not say it. */
  write(value: Value): readonly string[];
}

type AddressKeys = Readonly<Record<string, AddressKey<unknown>>>;

export type AddressValues<Keys extends AddressKeys> = {
  readonly [Name in keyof Keys]: Keys[Name] extends AddressKey<infer Value> ? Value : never;
};

/** A text, which the address names unless it is empty. */
export const textKey = (usual = ''): AddressKey<string> => ({
  read: ([text]) => text || usual,
  write: (text) => (text ? [text] : []),
});

export const listKey: AddressKey<readonly string[]> = {
  read: (given) => given.filter(Boolean),
  write: (list) => list,
};

/** Whether something is on, which the address says only where it isn't as usual. */
export const switchKey = (usual: boolean): AddressKey<boolean> => ({
  read: ([text]) => (usual ? text !== '0' : text === '1'),
  write: (isOn) => (isOn === usual ? [] : [isOn ? '1' : '0']),
});

export function readAddress<Keys extends AddressKeys>(keys: Keys, query: URLSearchParams): AddressValues<Keys> {
  const values = Object.entries(keys).map(([name, key]) => [name, key.read(query.getAll(name), query)] as const);
  return Object.fromEntries(values) as AddressValues<Keys>;
}

export function writeAddress<Keys extends AddressKeys>(
  keys: Keys,
  query: URLSearchParams,
  values: AddressValues<Keys>,
): void {
  for (const [name, key] of Object.entries(keys)) {
    const texts = key.write(values[name]);
    if (arraysEqual(texts, query.getAll(name))) continue;
    const [first, ...others] = texts;
    if (first === undefined) query.delete(name);
    else query.set(name, first); // in its place
    for (const text of others) query.append(name, text);
  }
}

/** Puts the keys of the table first, in its order: the same choice makes the same address then, whichever way it was made. */
export function sortAddress(keys: AddressKeys, query: URLSearchParams): void {
  const names = Object.keys(keys);
  const placeOf = ([name]: readonly [string, string]) => (names.includes(name) ? names.indexOf(name) : names.length);
  const sorted = [...query].toSorted((one, other) => placeOf(one) - placeOf(other));
  for (const [name] of sorted) query.delete(name);
  for (const [name, text] of sorted) query.append(name, text);
}
