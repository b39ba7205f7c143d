/*
 * Offers one button for each kind of toast, drawn from a table of labels and functions. The undo
 * and notification toasts carry a callback that raises a success toast, which makes it visible
 * that their action ran.
 */
import { toastError, toastNotification, toastSuccess, toastUndoable } from '#ui/toasts/toasts.ts';
import { Specimen } from './Specimen.tsx';

/**
 * The labels serve as React keys and must differ. The const assertion keeps each entry a pair, so
 * label and function keep their own types when taken apart.
 */
const KINDS = [
  ['Success', () => toastSuccess('Invoice 2043 saved')],
  ['Error', () => toastError("Couldn't send the invoice. Check the address and try again.")],
  ['With undo', () => toastUndoable('Task moved to Friday', () => toastSuccess('Moved back'))],
  [
    'Notification',
    () =>
      toastNotification(
        'Mara Lindqvist',
        'The trail-finder map is ready for review. Could you look at the pins around the ferry stops first? They overlap.',
        () => toastSuccess('Opened the task'),
      ),
  ],
] as const;

export default function Toasts() {
  return (
    <Specimen label="Top right, light in both themes; Alt+T moves the focus there">
      {KINDS.map(([label, show]) => (
        <button key={label} type="button" className="tlm-btn btn-secondary" onClick={show}>
          {label}
        </button>
      ))}
    </Specimen>
  );
}
