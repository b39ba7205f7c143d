/** Reads the latest value of a piece of view state from inside an earlier callback, through its setter. */
export function getCurrentStatus<Value>(setState: (update: (current: Value) => Value) => void): Promise<Value> {
  return new Promise((resolve) => {
    setState((current) => {
      resolve(current);
      return current;
    });
  });
}
