/** The text of whatever was thrown. Some values refuse to be turned into one. */
export function textOf(value: unknown): string {
  try {
    return String(value);
  } catch {
    return `[${typeof value} without a text]`;
  }
}

/** An error's message, else the text of what was thrown in its place. */
export function errorMessage(error: unknown): string {
  return textOf((error as { message?: unknown } | null | undefined)?.message || error);
}
