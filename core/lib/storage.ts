/** What this browser keeps under a key; null: nothing, or storage is refused. */
export function readStored(key: string): string | null {
  try {
    return localStorage.getItem(key);
  } catch {
    return null;
  }
}

/** Writes only what differs, since every write wakes the other tabs. */
export function writeStored(key: string, value: string): void {
  try {
    if (localStorage.getItem(key) !== value) localStorage.setItem(key, value);
  } catch {
    // Storage is full or refused: the next visit begins without it.
  }
}
