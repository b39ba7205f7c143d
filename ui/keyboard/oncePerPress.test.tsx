import { fireEvent, render, screen } from '@testing-library/react';
import userEvent from '@testing-library/user-event';
import { expect, test, vi } from 'vitest';
import { oncePerPress } from './oncePerPress.ts';

test('a double click, a double tap and a held Enter press a button once', async () => {
  const press = vi.fn<() => void>();
  render(<button type="button" aria-label="Remove" {...oncePerPress(press)} />);
  const button = screen.getByRole('button');
  await userEvent.dblClick(button);
  expect(press).toHaveBeenCalledTimes(1);
  expect(fireEvent.keyDown(button, { key: 'Enter' })).toBe(true);
  expect(fireEvent.keyDown(button, { key: 'Enter', repeat: true })).toBe(false);
  await userEvent.click(button);
  expect(press).toHaveBeenCalledTimes(2);
  const tap = (clientY: number) =>
    fireEvent(button, new PointerEvent('click', { bubbles: true, detail: 1, pointerType: 'touch', clientY }));
  tap(100);
  tap(105);
  expect(press).toHaveBeenCalledTimes(3);
  tap(145); // in the next row
  expect(press).toHaveBeenCalledTimes(4);
});
