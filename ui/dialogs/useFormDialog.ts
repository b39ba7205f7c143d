import { createContext, useContext } from 'react';
import type { Refusal } from './refusal.ts';

/** Sends something. Resolves to why it was refused, else to nothing. */
export type Work = () => Promise<Refusal | void>;

interface FormDialogState {
  /** The button whose work is under way; the dialog is locked meanwhile. */
  readonly running: string | undefined;
  /** Starts the work of a button, unless another one's is under way. A refusal stands in the dialog. */
  readonly run: (button: string, work: Work) => Promise<void>;
}

export const FormDialogContext = createContext<FormDialogState | undefined>(undefined);

/** For what stands in a `FormDialog`. */
export function useFormDialog(): FormDialogState {
  const state = useContext(FormDialogContext);
  if (!state) throw new Error('useFormDialog must be used within a FormDialog');
  return state;
}
