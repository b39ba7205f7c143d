import { toastUndoable } from './toasts.ts';

interface Step {
  readonly message: string;
  readonly undo: () => unknown;
  /** False once there is nothing to take back: the server has refused the step, or it is undone elsewhere. */
  readonly isMade: () => boolean;
  /** For whatever `isMade` reads. */
  readonly subscribe: (reader: () => void) => () => void;
}

/** Offers to undo a step that is shown before the server has it. Resolves when the offer is over. */
export function offerUndoWhile({ message, undo, isMade, subscribe }: Step): Promise<void> {
  return new Promise((resolve) => {
    const over = new AbortController();
    const unsubscribe = subscribe(() => {
      if (isMade()) return;
      over.abort();
      end();
    });
    const end = () => {
      unsubscribe();
      resolve();
    };
    toastUndoable(message, undo, { onClose: end, signal: over.signal });
  });
}
