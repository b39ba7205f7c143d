/*
 * Shows toasts in a ToastArea and works them by keyboard and mouse, from the call to the closing.
 * Queries wait, because the drawing code is loaded on demand and a closed toast fades before it
 * leaves the page. The list of open undo offers and the counts of closings live in modules, so
 * they outlast a single test.
 */
import { render, screen, waitFor } from '@testing-library/react';
import userEvent from '@testing-library/user-event';
import { expect, test, vi } from 'vitest';
import { clearPersonalState } from '#core/session/personalState.ts';
import { offerUndoUntilDone } from './offerUndoUntilDone.ts';
import { ToastArea } from './ToastArea.tsx';
import { toastFailure } from './toastFailure.ts';
import { toastError, toastNotification, toastUndoable } from './toasts.ts';

test.each([
  ['Undo', (act: () => void) => toastUndoable('Task moved to Friday', act)],
  [
    'Mara Lindqvist Ready for review',
    (act: () => void) => toastNotification('Mara Lindqvist', 'Ready for review', act),
  ],
])('the action "%s" works by keyboard and closes the toast, even when it fails', async (name, show) => {
  // What attempt catches is logged here; a failing action must still let the toast close.
  vi.spyOn(console, 'warn').mockImplementation(() => {});
  const action = vi.fn(() => {
    throw new Error('too late');
  });
  render(<ToastArea />);
  show(action);
  (await screen.findByRole('button', { name })).focus();
  // The notification's button has no handler: its click bubbles to the toast, which runs the
  // action.
  await userEvent.keyboard('{Enter}');
  expect(action).toHaveBeenCalledOnce();
  await waitFor(() => expect(screen.queryByRole('status')).toBeNull());
});

test('Ctrl+Z undoes one change after the other, the newest first, but leaves texts alone', async () => {
  const undone: string[] = [];
  render(
    <>
      <input />
      <select aria-label="Status" />
      <ToastArea />
    </>,
  );
  for (const name of ['Task closed', 'Task deleted']) {
    toastUndoable(name, () => undone.push(name));
    // An offer joins the undo list once its button has mounted, so waiting here settles which is
    // the newest.
    await screen.findByText(name);
  }
  screen.getByRole('textbox').focus();
  await userEvent.keyboard('{Control>}z{/Control}');
  expect(undone).toEqual([]);
  screen.getByRole('combobox').focus();
  // The first press takes Task deleted, the second Task closed, and the third finds the list
  // empty.
  await userEvent.keyboard('{Control>}zzz{/Control}');
  expect(undone).toEqual(['Task deleted', 'Task closed']);
});

test('a double click undoes once, and whoever offers that hears when the offer is over', async () => {
  render(<ToastArea />);
  const [undo, onClose] = [vi.fn(), vi.fn()];
  toastUndoable('Mara removed', undo, { onClose });
  const button = await screen.findByRole('button', { name: 'Undo' });
  expect(onClose).not.toHaveBeenCalled();
  // The first click sets isOver, so a second on the fading toast skips the step.
  await userEvent.dblClick(button);
  await waitFor(() => expect(onClose).toHaveBeenCalledOnce());
  expect(undo).toHaveBeenCalledOnce();
});

test('whoever signs out leaves nobody anything to undo', async () => {
  render(<ToastArea />);
  const undo = vi.fn();
  toastUndoable('Theo removed', undo);
  const button = await screen.findByRole('button', { name: 'Undo' });
  // Sets isOver through the end that the offer registered, though its button is still there.
  clearPersonalState();
  await userEvent.click(button); // it is still fading
  await waitFor(() => expect(screen.queryByRole('status')).toBeNull());
  expect(undo).not.toHaveBeenCalled();
});

test('an undo that fails is offered again, until it works', async () => {
  render(<ToastArea />);
  const undo = vi.fn().mockResolvedValueOnce({ success: false }).mockResolvedValue({ success: true });
  offerUndoUntilDone({ message: 'Rate changed', undo, failureText: 'The former rate is not back.' });
  for (const times of [1, 2]) {
    await waitFor(async () => {
      // The new offer mounts some time after the failure, so the key is pressed until undo is
      // called; a press without an offer does nothing.
      await userEvent.keyboard('{Control>}z{/Control}');
      expect(undo).toHaveBeenCalledTimes(times);
    });
    await screen.findByText('The former rate is not back.');
  }
  await userEvent.keyboard('{Control>}z{/Control}');
  expect(undo).toHaveBeenCalledTimes(2);
});

test('a message that is said again does not pile up', async () => {
  render(<ToastArea />);
  toastError("Couldn't save the note.");
  await screen.findByText("Couldn't save the note.");
  // Same text, same id, so the toast on show is updated: three calls leave two toasts.
  toastError("Couldn't save the note.");
  toastError("Couldn't load the note.");
  await screen.findByText("Couldn't load the note.");
  expect(screen.getAllByRole('status')).toHaveLength(2);
});

test('an ended session is told by the sign-in page alone', async () => {
  render(<ToastArea />);
  toastFailure({ message: 'Unauthenticated.', authExpired: true }, "Couldn't save the note.");
  toastFailure({ message: 'Locked.' }, "Couldn't save the note.");
  // Drawn second, so a toast for the expired session would be there by now and the count would be
  // 2.
  await screen.findByText('Locked.');
  expect(screen.getAllByRole('status')).toHaveLength(1);
});

test('closing a message takes the focus from nobody who writes', async () => {
  render(
    <>
      <input />
      <ToastArea />
    </>,
  );
  toastError("Couldn't start the timer.");
  const close = await screen.findByRole('button', { name: 'Close' });
  screen.getByRole('textbox').focus();
  // ToastArea prevents the default of a mouse press on a button, which would move the focus.
  await userEvent.click(close);
  await waitFor(() => expect(screen.queryByRole('status')).toBeNull());
  expect(document.activeElement).toBe(screen.getByRole('textbox'));
});
