/** What all components share, by key. Read with `useSyncExternalStore`, so that they see every change. */
export class SharedMap<Value> {
  private values: ReadonlyMap<string, Value> = new Map();
  private readonly readers = new Set<() => void>();

  readonly now = () => this.values;

  readonly subscribe = (reader: () => void) => {
    this.readers.add(reader);
    return () => void this.readers.delete(reader);
  };

  /** An undefined value removes its key. */
  set(...entries: readonly (readonly [key: string, value: Value | undefined])[]): void {
    const values = new Map(this.values);
    for (const [key, value] of entries) {
      if (value === undefined) values.delete(key);
      else values.set(key, value);
    }
    this.replace(values);
  }

  readonly clear = () => this.replace(new Map());

  private replace(values: ReadonlyMap<string, Value>): void {
    this.values = values;
    for (const reader of this.readers) reader();
  }
}
