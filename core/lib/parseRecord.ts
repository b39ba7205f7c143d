/** Whether a value has fields by name, as a list has not. */
export function isRecord(value: unknown): value is Readonly<Record<string, unknown>> {
  return typeof value === 'object' && value !== null && !Array.isArray(value);
}

/** The fields of a JSON record; none for any other text, such as a gateway's page. */
export function parseRecord<Fields extends object>(text: string): Partial<Fields> | undefined {
  try {
    const value: unknown = JSON.parse(text);
    return isRecord(value) ? (value as Partial<Fields>) : undefined;
  } catch {
    return undefined;
  }
}
