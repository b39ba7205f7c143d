import { fireEvent, render, screen } from '@testing-library/react';
import userEvent from '@testing-library/user-event';
import { expect, test, vi } from 'vitest';
import { oncePerPress } from './oncePerPress.ts';

test('a double click and a held Enter press a button once', async () => {
  const press = vi.fn<() => void>();
  render(<button type="button" aria-label="Remove" {...oncePerPress(press)} />);
  const button = screen.getByRole('button');
  await userEvent.dblClick(button);
  expect(press).toHaveBeenCalledTimes(1);
  expect(fireEvent.keyDown(button, { key: 'Enter' })).toBe(true);
  expect(fireEvent.keyDown(button, { key: 'Enter', repeat: true })).toBe(false);
  await userEvent.click(button);
  expect(press).toHaveBeenCalledTimes(2);
});
