/** What all components share, by key. Read with `useSyncExternalStore`, so that they see every change. */
export class SharedMap<Value> {
  private values: ReadonlyMap<string, Value | undefined> = new Map();
  private readonly readers = new Set<() => void>();

  readonly now = () => this.values;

  readonly subscribe = (reader: () => void) => {
    this.readers.add(reader);
    return () => void this.readers.delete(reader);
  };

  set(...entries: readonly (readonly [key: string, value: Value | undefined])[]): void {
    this.replace(new Map([...this.values, ...entries]));
  }

  readonly clear = () => this.replace(new Map());

  private replace(values: ReadonlyMap<string, Value | undefined>): void {
    this.values = values;
    for (const reader of this.readers) reader();
  }
}
