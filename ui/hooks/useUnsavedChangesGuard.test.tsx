import { act, render, screen, waitFor } from '@testing-library/react';
import userEvent from '@testing-library/user-event';
import { afterEach, expect, test, vi } from 'vitest';
import { clearPersonalState } from '#core/session/personalState.ts';
import { useUnsavedChangesGuard } from './useUnsavedChangesGuard.ts';

function Form({ isDirty, close }: { readonly isDirty: boolean; readonly close: () => void }) {
  const guard = useUnsavedChangesGuard(isDirty);
  return <button onClick={() => guard(close)}>Close</button>;
}

afterEach(() => act(async () => clearPersonalState())); // closes the question

test.each([
  [false, undefined, 1],
  [true, 'Keep editing', 0],
  [true, 'Discard changes', 1],
])('unsaved %s, answered "%s": closes %i times', async (isDirty, answer, times) => {
  const close = vi.fn();
  render(<Form isDirty={isDirty} close={close} />);
  await userEvent.click(screen.getByText('Close'));
  if (answer) {
    expect(close).not.toHaveBeenCalled();
    await userEvent.click(await screen.findByText(answer));
  }
  expect(screen.queryByText('You have unsaved data.')).toBeNull();
  expect(close).toHaveBeenCalledTimes(times);
  await userEvent.click(screen.getByText('Close')); // again, since the form is still there
  expect(screen.queryByText('You have unsaved data.') !== null).toBe(isDirty);
});

test('takes the question back when the text is saved meanwhile', async () => {
  const close = vi.fn();
  const { rerender } = render(<Form isDirty close={close} />);
  await userEvent.click(screen.getByText('Close'));
  await screen.findByText('You have unsaved data.');
  rerender(<Form isDirty={false} close={close} />);
  await waitFor(() => expect(screen.queryByText('You have unsaved data.')).toBeNull());
  expect(close).not.toHaveBeenCalled();
});
