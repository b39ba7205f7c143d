import { screen, waitFor } from '@testing-library/react';
import { expect, test, vi } from 'vitest';
import { renderInApp } from '#testing/renderInApp.tsx';
import { RateModal } from './RateModal.tsx';

test.each([
  ['0', undefined],
  ['-5', undefined],
  ['90,10', undefined],
  ['33.333', 33.333],
])('"%s" confirms the rate %s', async (typed, rate) => {
  const onConfirm = vi.fn(async () => {});
  const onClose = vi.fn();
  const { user } = renderInApp(
    <RateModal isOpen kind="workerRate" of={typed} onConfirm={onConfirm} onClose={onClose} />,
  );
  await user.keyboard(`${typed}{Enter}`); // in the place of the 0
  if (rate === undefined) {
    await screen.findByText('Please enter valid user rate.');
    expect(onConfirm).not.toHaveBeenCalled();
  } else {
    await waitFor(() => expect(onClose).toHaveBeenCalled());
    expect(onConfirm).toHaveBeenCalledWith(rate);
  }
});
