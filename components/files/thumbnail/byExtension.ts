/** What a table says of a file: the first ending that fits its name, as written, else "unknown". */
export function byExtension<Value>(
  table: Readonly<Record<string, Value>> & { readonly unknown: Value },
  name: string,
): Value {
  const extension = Object.keys(table).find((key) => name.endsWith(`.${key}`));
  return table[extension ?? 'unknown']!;
}
