/** Encodes a value for a path, query or form. Half an emoji, as cutting a text leaves it, becomes "�" instead of an error. */
export function percentEncode(value: unknown): string {
  return encodeURIComponent(String(value).replace(/\p{Surrogate}/gu, '\uFFFD'));
}
