/*
 * Opens confirmation and text dialogs from plain functions and writes the outcome beside the
 * buttons. Two calling styles appear: confirmDelete reports through callbacks, while the budget
 * question and the text prompt are awaited for their result.
 */
import { useState } from 'react';
import { requestOverBudgetAck } from '#components/contracts/requestOverBudgetAck.tsx';
import { askForText } from '#ui/dialogs/askForText.tsx';
import { confirmDelete } from '#ui/dialogs/confirmDelete.tsx';
import { Specimen } from './Specimen.tsx';

const aMoment = () => new Promise((resolve) => setTimeout(resolve, 1200));

export default function ConfirmDialogs() {
  const [answer, setAnswer] = useState('');

  const deleteTask = () =>
    confirmDelete({
      message: '“Winter gear landing page” and its 3 sub-tasks will be deleted.',
      onConfirm: async () => {
        // The wait of 1.2 seconds stands in for a request, so the answer changes only after it has
        // passed.
        await aMoment();
        setAnswer('deleted');
      },
      onCancel: () => setAnswer('kept'),
    });
  // Has no onCancel, so backing out leaves the previous answer in place.
  const lockInvoice = () =>
    confirmDelete({
      title: 'Lock invoice 2043?',
      confirmLabel: 'Lock',
      danger: false,
      onConfirm: () => setAnswer('locked'),
    });
  const startTimer = async () => {
    const goOn = await requestOverBudgetAck({ contract: { name: 'Care plan 2026' }, label: '31.5 of 30 h used' });
    setAnswer(goOn ? 'started' : 'not started');
  };
  const rename = async () => {
    const name = await askForText({
      title: 'Rename the branch',
      label: 'Name',
      value: 'booking-form',
      // A returned errors object rejects the text and undefined accepts it: “booking form” gets
      // the message, “booking-form” passes.
      save: async (text) => (/\s/.test(text) ? { errors: { text: 'A branch name has no spaces.' } } : undefined),
    });
    // Compares with undefined and not by truthiness, so an empty string would still count as a
    // name.
    setAnswer(name === undefined ? 'not renamed' : `renamed to “${name}”`);
  };

  return (
    <Specimen label="Asked from anywhere; the last answer stands beside the buttons">
      <button type="button" className="tlm-btn btn-secondary" onClick={deleteTask}>
        Delete a task
      </button>
      <button type="button" className="tlm-btn btn-secondary" onClick={lockInvoice}>
        Lock an invoice
      </button>
      <button type="button" className="tlm-btn btn-secondary" onClick={startTimer}>
        Start over budget
      </button>
      <button type="button" className="tlm-btn btn-secondary" onClick={rename}>
        Rename a branch
      </button>
      <output className="text-ink-3">{answer}</output>
    </Specimen>
  );
}
