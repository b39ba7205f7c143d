/** How many people an event lists; old entries hold something else, or nothing. */
export function recipientCount(list: unknown): string {
  if (list === undefined || list === null) return '0';
  return Array.isArray(list) ? String(list.length) : '-';
}
