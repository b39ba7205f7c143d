import { act, render, screen } from '@testing-library/react';
import userEvent from '@testing-library/user-event';
import { expect, test, vi } from 'vitest';
import { FailureNotice } from './FailureNotice.tsx';

test('"Try again" is busy until the answer is there, and then leaves the keys to what it stood in', async () => {
  let answer = () => {};
  const retry = vi.fn(() => new Promise<void>((resolve) => (answer = resolve)));
  const draw = (hasFailed: boolean) => (
    <section tabIndex={-1}>{hasFailed && <FailureNotice onRetry={retry}>No list came.</FailureNotice>}</section>
  );
  const { container, rerender } = render(draw(true));
  await userEvent.tab();
  await userEvent.keyboard('{Enter}{Enter}');
  screen.getByRole('button', { name: 'Trying again' });
  expect(retry).toHaveBeenCalledOnce();
  await act(async () => answer()); // with another failure
  expect(document.activeElement).toBe(screen.getByRole('button', { name: 'Try again' }));
  rerender(draw(false));
  expect(document.activeElement).toBe(container.firstChild);
});
