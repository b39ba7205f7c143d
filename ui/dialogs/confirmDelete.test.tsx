/*
 * Checks the confirmation dialog from outside: which callback runs, what closes and where the
 * focus lands. Each test starts with the focus on Opener, and dialogs left open are closed before
 * the page is unmounted. The last two tests go through `confirmed` and `requestOverBudgetAck`,
 * which give the answer as a promise.
 */
import { act, cleanup, createEvent, fireEvent, render, screen } from '@testing-library/react';
import userEvent from '@testing-library/user-event';
import { afterEach, beforeEach, expect, test, vi } from 'vitest';
import { requestOverBudgetAck } from '#components/contracts/requestOverBudgetAck.tsx';
import { clearPersonalState } from '#core/session/personalState.ts';
import { confirmDelete, type ConfirmOptions } from './confirmDelete.tsx';
import { confirmed } from './confirmed.ts';

const button = (name: string) => screen.getByRole<HTMLButtonElement>('button', { name });
/**
 * `queryByRole` throws when it finds two, so the test with stacked dialogs uses this and
 * `backdrop` only once the upper one is closed.
 */
const dialog = () => screen.queryByRole('alertdialog');
const backdrop = () => dialog()!.closest('.fixed')!;
const ask = (options?: ConfirmOptions) => act(async () => confirmDelete(options));

beforeEach(() => {
  render(<button type="button">Opener</button>);
  button('Opener').focus();
});
afterEach(async () => {
  await act(async () => clearPersonalState()); // closes what is open
  cleanup();
});

test('asks, runs the action once, and is gone when it has ended', async () => {
  // Keeps the action pending until the test calls `finish`, so the busy state can be examined.
  let finish = () => {};
  const onConfirm = vi.fn(() => new Promise<void>((resolve) => (finish = resolve)));
  const onCancel = vi.fn();
  await ask({ message: 'The task and its 3 sub-tasks will be deleted.', onConfirm, onCancel });
  expect(dialog()?.getAttribute('aria-label')).toBe('Are you sure?');
  expect(document.activeElement).toBe(button('Cancel'));

  await userEvent.click(button('Delete'));
  // While the action runs, '…' names the button that said "Delete". The backdrop and Escape must
  // not end the question either, hence no `onCancel` call below.
  expect(button('…').disabled && button('Cancel').disabled).toBe(true);
  await userEvent.click(backdrop());
  await userEvent.keyboard('{Escape}');
  expect(dialog()).not.toBeNull();

  await act(async () => finish());
  expect(dialog()).toBeNull();
  expect([onConfirm.mock.calls.length, onCancel.mock.calls.length]).toEqual([1, 0]);
  expect(document.activeElement).toBe(button('Opener'));
});

test('a double click on what asks gives no answer, and one on the answer presses nothing below', async () => {
  const [onConfirm, onPageClick] = [vi.fn(), vi.fn()];
  button('Opener').addEventListener('click', onPageClick);
  await ask({ onConfirm });
  // `detail` counts clicks in a row: 2 is the second half of a double click, which must not
  // answer.
  fireEvent.click(button('Delete'), { detail: 2 });
  expect(onConfirm).not.toHaveBeenCalled();
  await act(async () => fireEvent.click(button('Delete'), { detail: 1 }));
  expect([onConfirm.mock.calls.length, dialog()]).toEqual([1, null]);
  // The dialog is gone, so this second half lands on the page. It must be stopped before Opener's
  // own listener, while a new click with 1 gets through.
  fireEvent.click(button('Opener'), { detail: 2 });
  expect(onPageClick).not.toHaveBeenCalled();
  fireEvent.click(button('Opener'), { detail: 1 });
  expect(onPageClick).toHaveBeenCalledOnce();
});

test('when the row that asked is gone, the focus stays in the dialog around it', async () => {
  const list = render(
    <div role="dialog" tabIndex={-1}>
      <p>
        <button type="button">Row</button>
      </p>
    </div>,
  );
  button('Row').focus();
  // Removes the opener along with its paragraph, so the focus can't return there; `tabIndex={-1}`
  // lets the surrounding dialog take it.
  await ask({ onConfirm: () => list.container.querySelector('p')!.remove() });
  await userEvent.click(button('Delete'));
  expect(document.activeElement).toBe(list.container.firstChild);
});

test('a failed action closes the dialog and reaches the handler of unhandled failures', async () => {
  const others = process.listeners('unhandledRejection');
  // The test runner's own listeners would report the expected rejection as an error, so they are
  // set aside and put back at the end.
  process.removeAllListeners('unhandledRejection');
  const unhandled = new Promise((resolve) => process.once('unhandledRejection', resolve));
  const failure = new Error('Not deleted');
  await ask({ onConfirm: () => Promise.reject(failure) });
  await userEvent.click(button('Delete'));
  expect(dialog()).toBeNull();
  expect(await unhandled).toBe(failure);
  for (const listener of others) process.on('unhandledRejection', listener);
});

test('Escape and a click beside the dialog cancel the topmost alone', async () => {
  const lower = vi.fn();
  const upper = vi.fn();
  await ask({ title: 'Lower', onCancel: lower });
  await ask({ title: 'Upper', onCancel: upper });

  // During composition Escape belongs to the input method, so neither dialog may take it as a
  // cancel.
  const composing = createEvent.keyDown(document.activeElement!, { key: 'Escape', isComposing: true });
  fireEvent(document.activeElement!, composing);
  expect(upper).not.toHaveBeenCalled();

  await userEvent.keyboard('{Escape}');
  expect([upper.mock.calls.length, lower.mock.calls.length]).toEqual([1, 0]);

  // The second half of a double click on what opened it.
  fireEvent.mouseDown(backdrop());
  fireEvent.click(backdrop(), { detail: 2 });
  // Text marked inside and let go beside the dialog.
  await userEvent.pointer([{ keys: '[MouseLeft>]', target: screen.getByText('Lower') }, { target: backdrop() }]);
  // The press began on the text inside, so this click doesn't cancel; the complete one below does.
  fireEvent.click(backdrop());
  expect(lower).not.toHaveBeenCalled();

  await userEvent.click(backdrop());
  expect(lower).toHaveBeenCalledOnce();
});

test('a question that ends with the session was not agreed to', async () => {
  let answered: Promise<boolean>;
  await act(async () => {
    // Assigned, not returned: `act` would otherwise wait for an answer that only the next step
    // brings.
    answered = confirmed({ title: 'Leave this project?' });
  });
  await act(async () => clearPersonalState());
  expect(await answered!).toBe(false);
});

// The name makes the title: 'Care plan' gives 'Care plan is over budget', while an empty one falls
// back to 'This contract is over budget'.
test.each([
  ['Continue anyway', 'Care plan', '27.9 of 30 h used', 'Care plan is over budget', true],
  ['Cancel', '', '', 'This contract is over budget', false],
])('over budget: %s answers once', async (answer, name, label, title, expected) => {
  let answered: Promise<boolean>;
  await act(async () => {
    answered = requestOverBudgetAck({ contract: { name }, label });
  });
  expect(dialog()?.getAttribute('aria-label')).toBe(title);
  await userEvent.click(button(answer));
  expect(await answered!).toBe(expected);
  expect(dialog()).toBeNull();
});
