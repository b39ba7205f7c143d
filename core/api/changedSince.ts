/** The fields that are no longer as they were sent, perhaps before the page was loaded. */
export function changedSince<Record extends object>(sent: Record, wanted: Record): Partial<Record> {
  const fields = Object.entries(wanted) as [keyof Record, unknown][];
  const isSame = (one: unknown, other: unknown) => JSON.stringify(one) === JSON.stringify(other); // as it may be kept
  return Object.fromEntries(fields.filter(([name, value]) => !isSame(value, sent[name]))) as Partial<Record>;
}
