/*
 * Works the picker as a person would, by keyboard and by mouse, and checks what reaches
 * `onChange`, when the panel closes and where the focus goes. The chosen colour is read from the
 * pressed button's title.
 */
import { fireEvent, render, screen } from '@testing-library/react';
import userEvent from '@testing-library/user-event';
import { expect, test, vi } from 'vitest';
import { ColorPicker } from './ColorPicker.tsx';

const swatch = () => screen.getByTitle('Click to change color');
const chosen = () => screen.queryByRole('button', { pressed: true })?.title;

test('worked by keyboard alone: opens on the chosen colour, gives the picked one and the focus back', async () => {
  const onChange = vi.fn();
  render(<ColorPicker value="#2196F3" onChange={onChange} />);
  await userEvent.tab();
  await userEvent.keyboard('{Enter}');
  expect(document.activeElement).toBe(screen.getByTitle('#2196F3'));
  expect(chosen()).toBe('#2196F3');

  // One Tab leads from the chosen #2196F3 to its neighbour in the palette, #4CAF50, which Enter
  // then picks.
  await userEvent.tab();
  await userEvent.keyboard('{Enter}');
  expect(onChange.mock.calls).toEqual([['#4CAF50']]);
  expect(screen.queryByTitle('#4CAF50')).toBeNull();
  expect(document.activeElement).toBe(swatch());
});

test('the custom fields pass on every change and leave the panel open; a press outside closes it', async () => {
  const onChange = vi.fn();
  const { container } = render(<ColorPicker value="#2196f3" onChange={onChange} />);
  await userEvent.click(swatch());
  expect(chosen()).toBeUndefined(); // the palette's own text differs

  const field = screen.getByLabelText('Custom:');
  // The owner here never hands back a new `value`, so the typed letter is reported as "#2196f3a"
  // and the field returns to "#2196f3". That is why the next change can empty it again.
  await userEvent.type(field, 'a');
  fireEvent.change(field, { target: { value: '' } });
  fireEvent.change(screen.getByLabelText('Color chooser'), { target: { value: '#102030' } });
  expect(onChange.mock.calls).toEqual([['#2196f3a'], [''], ['#102030']]);

  fireEvent.mouseDown(container);
  expect(screen.queryByLabelText('Custom:')).toBeNull();
  expect(onChange).toHaveBeenCalledTimes(3);
});

// No more than the click is needed: the panel's own field must be missing.
test('a disabled picker never opens', async () => {
  render(<ColorPicker value="" onChange={() => {}} disabled />);
  await userEvent.click(swatch());
  expect(screen.queryByLabelText('Custom:')).toBeNull();
});
