const UNITS = [
  ['GB', 2 ** 30, 2],
  ['MB', 2 ** 20, 1],
  ['KB', 2 ** 10, 0],
] as const;

/** Bytes for people: "1.50 GB", "2.4 MB", "12 KB", "7 B". What is no number is nothing. */
export function formatStorageSize(value: unknown): string {
  const bytes = Number(value) || 0;
  const unit = UNITS.find(([, size]) => bytes >= size);
  if (!unit) return `${bytes} B`;
  const [name, size, decimals] = unit;
  return `${(bytes / size).toFixed(decimals)} ${name}`;
}
