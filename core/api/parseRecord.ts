/** The fields of a JSON record; none for any other text, such as a gateway's page. */
export function parseRecord<Fields extends object>(text: string): Partial<Fields> | undefined {
  try {
    const value: unknown = JSON.parse(text);
    return typeof value === 'object' && value !== null ? value : undefined;
  } catch {
    return undefined;
  }
}
