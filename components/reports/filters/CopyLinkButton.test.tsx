/*
 * Follows the label of the copy button through a refused clipboard write and then an accepted one,
 * with fake timers to measure how long "Copied!" stands.
 */
import { act, fireEvent, render, screen } from '@testing-library/react';
import { afterEach, expect, test, vi } from 'vitest';
import { CopyLinkButton } from './CopyLinkButton.tsx';

afterEach(() => void vi.useRealTimers());

test('the button says for two seconds that the link was copied, and nothing when it was not', async () => {
  vi.useFakeTimers();
  // Refuses the first write alone; the later mockResolvedValue lets the second one through.
  const writeText = vi.spyOn(navigator.clipboard, 'writeText').mockRejectedValueOnce(new Error('Refused'));
  history.replaceState(null, '', '/invoiceable?client=2');
  render(<CopyLinkButton />);
  const button = screen.getByRole('button');
  // The async act waits until the promise of the write has settled, so the label can be read right
  // after.
  const click = () => act(async () => void fireEvent.click(button));

  await click();
  expect(button.textContent).toBe('Copy Link');
  writeText.mockResolvedValue();
  await click();
  expect(writeText).toHaveBeenLastCalledWith(`${location.origin}/invoiceable?client=2`);
  expect(button.textContent).toBe('Copied!');
  // 1999 ms and then 1 ms more make the 2000 that the button gives to useBriefly.
  act(() => vi.advanceTimersByTime(1999));
  expect(button.textContent).toBe('Copied!');
  act(() => vi.advanceTimersByTime(1));
  expect(button.textContent).toBe('Copy Link');
});
