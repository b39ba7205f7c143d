/** What the steps of a checkout leave for its end. */
export interface CheckoutSteps {
  /** What the person should know, a sentence each. */
  readonly notes: string[];
  /** Takes back what each step has changed. */
  readonly undo: (() => Promise<unknown>)[];
  /** Nothing can be fetched: submodules may stay behind. */
  readonly isOffline?: boolean | undefined;
}

/** Takes the steps back, the last one first, and resolves to the error that the person is to see. */
export async function rollBack({ undo }: CheckoutSteps, error: Error): Promise<Error> {
  const failures: string[] = [];
  for (const undoStep of undo.toReversed()) {
    await undoStep().catch((failure: Error) => failures.push(failure.message));
  }
  if (failures.length === 0) return error;
  return new Error(`${error.message}\nNot all is as it was: ${failures.join('\n')}`, { cause: error });
}
