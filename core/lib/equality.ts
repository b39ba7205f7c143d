/** Deep equality of plain records and lists. */
export function isEqualObject(a: unknown, b: unknown): boolean {
  if (a === b) return true;
  if (!isObject(a) || !isObject(b)) return false;
  const keys = Object.keys(a);
  return (
    keys.length === Object.keys(b).length && keys.every((key) => Object.hasOwn(b, key) && isEqualObject(a[key], b[key]))
  );
}

function isObject(value: unknown): value is Readonly<Record<string, unknown>> {
  return typeof value === 'object' && value !== null;
}

/** The same elements in any order. */
export function isEqualArray(a: readonly unknown[], b: readonly unknown[]): boolean {
  if (a.length !== b.length) return false;
  const other = b.toSorted();
  return a.toSorted().every((element, at) => element === other[at]);
}

/** The same elements in any order, compared by their JSON text. */
export function arraysEqual(a: readonly unknown[], b: readonly unknown[]): boolean {
  return a.length === b.length && JSON.stringify(a.toSorted()) === JSON.stringify(b.toSorted());
}

/** Tells whether a record changed: a 32-bit number made from its JSON text. */
export function getHashCode(value: unknown): number {
  const text = JSON.stringify(value) ?? '';
  let hash = 0;
  for (let at = 0; at < text.length; at++) hash = (31 * hash + text.charCodeAt(at)) | 0;
  return hash;
}

/** The short reference shown for a payment, "0x" and 16 digits. */
export function generateUniqueHexId(value: unknown): string {
  return `0x${(getHashCode(value) >>> 0).toString(16).toUpperCase().padStart(16, '0')}`;
}
