import { fireEvent, render, screen } from '@testing-library/react';
import userEvent from '@testing-library/user-event';
import { expect, test } from 'vitest';
import { HoverTooltip } from './HoverTooltip.tsx';

test('the bubble stays at its anchor while an inner list scrolls, and goes with the pointer', async () => {
  render(
    <div>
      <HoverTooltip text="Due in 3 days">Row</HoverTooltip>
      <HoverTooltip text="">No text</HoverTooltip>
    </div>,
  );
  const row = screen.getByText('Row');
  const scrollTo = (top: number) => {
    row.getBoundingClientRect = () => new DOMRect(100, top, 60, 20);
    fireEvent.scroll(row.parentElement!);
  };
  scrollTo(300);
  const user = userEvent.setup();
  await user.hover(row);
  const { style } = screen.getByRole('tooltip');
  expect([style.left, style.top]).toEqual(['130px', '294px']);
  scrollTo(250);
  expect(style.top).toBe('244px');

  await user.hover(screen.getByText('No text'));
  expect(screen.queryByRole('tooltip')).toBeNull();
});
