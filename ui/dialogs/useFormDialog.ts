/*
 * Hands a form's submission state down to whatever is drawn inside its dialog, by context rather
 * than props.
 */
import { createContext, useContext } from 'react';
import type { useSubmission } from '../forms/useSubmission.ts';

type FormDialogState = Pick<ReturnType<typeof useSubmission>, 'running' | 'run'>;

export const FormDialogContext = createContext<FormDialogState | undefined>(undefined);

/** For what stands in a `FormDialog`. */
export function useFormDialog(): FormDialogState {
  const state = useContext(FormDialogContext);
  // The context defaults to undefined, so a missing provider shows here.
  if (!state) throw new Error('useFormDialog must be used within a FormDialog');
  return state;
}
