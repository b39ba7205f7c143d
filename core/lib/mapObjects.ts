/** Maps the elements of a list or the fields of a record; anything else gives an empty list. */
export function mapObjects<Value, Result>(
  list: readonly Value[] | null | undefined,
  map: (value: Value, index: number) => Result,
): Result[];
export function mapObjects<Value, Result>(
  record: Readonly<Record<string, Value>> | null | undefined,
  map: (value: Value, key: string) => Result,
): Result[];
export function mapObjects(source: unknown, map: (value: unknown, at: never) => unknown): unknown[] {
  if (Array.isArray(source)) return source.map((value, index) => map(value, index as never));
  if (typeof source !== 'object' || source === null) return [];
  return Object.entries(source).map(([key, value]) => map(value, key as never));
}
