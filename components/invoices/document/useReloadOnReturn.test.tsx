/*
 * Checks that coming back to the window reloads at once, but is put off while a field of the
 * document has the focus.
 */
import { act, fireEvent, render, screen } from '@testing-library/react';
import { useRef } from 'react';
import { expect, test, vi } from 'vitest';
import { useReloadOnReturn } from './useReloadOnReturn.ts';

const reload = vi.fn(async () => undefined);

function Document() {
  const place = useRef<HTMLDivElement>(null);
  useReloadOnReturn(place, reload);
  return (
    <div ref={place}>
      <input aria-label="Rate" />
      <input aria-label="Hours" />
    </div>
  );
}

test('who comes back reads what is new, but not under the field in which they type', async () => {
  // The hook looks at the focus in a `setTimeout`, which the test has to run at a chosen moment.
  vi.useFakeTimers();
  render(<Document />);
  const comeBack = () => {
    fireEvent(window, new Event('blur'));
    fireEvent(window, new Event('focus'));
  };
  comeBack();
  expect(reload).toHaveBeenCalledTimes(1);

  const [rate, hours] = [screen.getByLabelText('Rate'), screen.getByLabelText('Hours')];
  act(() => rate.focus());
  comeBack();
  act(() => hours.focus());
  // By now the second field has the focus, so the reload stays due and the count stays at 1.
  act(() => vi.runAllTimers());
  expect(reload).toHaveBeenCalledTimes(1);
  // No field takes the focus this time, so the reload that was due runs.
  act(() => hours.blur());
  act(() => vi.runAllTimers());
  expect(reload).toHaveBeenCalledTimes(2);
});
