/*
 * Puts a button on a line that opens a task picker and sends the chosen task through changeLine,
 * which shows it at once and takes it back on failure. Success is toasted plainly, or with an undo
 * where the line had another task before.
 */
import { ListPlus } from 'lucide-react';
import { useState } from 'react';
import type { InvoiceLine } from '#core/records/invoice.ts';
import type { Task } from '#core/records/task.ts';
import { IconButton } from '#ui/forms/IconButton.tsx';
import { toastFailure } from '#ui/toasts/toastFailure.ts';
import { toastSuccess } from '#ui/toasts/toasts.ts';
import { AttributeTaskPicker } from '../../dialogs/AttributeTaskPicker.tsx';
import { useSteadyInvoice } from '../../document/invoiceContext.ts';
import { toastUndoableStep } from '../toastUndoableChange.ts';
import { changeLine } from './changeLine.ts';
import { lineSubject } from './lineSubject.ts';

/** Leads a line to the task that it belongs to. */
export function AttributeLine({ line }: { readonly line: InvoiceLine }) {
  const invoice = useSteadyInvoice();
  const [isOpen, setIsOpen] = useState(false);
  // In task mode only a line without a task can be led to one.
  if (invoice.isFixed || (invoice.mode === 'task' && line.task_id)) return null;
  const moveTo = async (task_id: Task['id']) => changeLine(invoice, line, { task_id });
  const attribute = async ({ id }: Task) => {
    // Read before the change, since undo leads the line back to this task.
    const former = line.task_id;
    const failure = await moveTo(id);
    if (failure) return toastFailure(failure, 'Failed to attribute timer');
    // Without a former task, or with the same one picked again, there is nothing to go back to.
    if (!former || former === id) return toastSuccess('Timer attributed');
    // Handed to the undo toast as its test on the lines: this line still has the task given here.
    const isThere = (other: InvoiceLine) => other.id === line.id && other.task_id === id;
    toastUndoableStep(
      invoice,
      'Timer attributed',
      ({ lines }) => lines.some(isThere),
      () => moveTo(former),
    );
  };
  return (
    <>
      <IconButton
        Icon={ListPlus}
        label={line.task_id ? 'Re-attribute to another task' : 'Attribute to task'}
        subject={lineSubject(line, invoice)}
        onClick={() => setIsOpen(true)}
      />
      {isOpen && (
        <AttributeTaskPicker isOpen onClose={() => setIsOpen(false)} onSelect={(task) => void attribute(task)} />
      )}
    </>
  );
}
