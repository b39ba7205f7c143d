import { fireEvent, render, screen } from '@testing-library/react';
import userEvent from '@testing-library/user-event';
import { createRef, type ComponentType, type Ref } from 'react';
import { expect, test, vi } from 'vitest';
import { Checkbox } from './Checkbox.tsx';
import { InputLabel } from './InputLabel.tsx';
import { RadioInput } from './RadioInput.tsx';
import { TextArea } from './TextArea.tsx';
import { TextInput } from './TextInput.tsx';
import { ToggleSwitch } from './ToggleSwitch.tsx';

type FocusedField = ComponentType<{ isFocused: boolean; ref?: Ref<never> }>;

test.each([
  ['TextInput', TextInput as FocusedField],
  ['TextArea', TextArea as FocusedField],
])('%s takes the focus when told to, with and without a reference of its caller', (_, Field) => {
  const ref = createRef<never>();
  const { rerender } = render(<Field isFocused />);
  const field = screen.getByRole('textbox');
  expect(document.activeElement).toBe(field);

  field.blur();
  rerender(<Field isFocused={false} ref={ref} />);
  expect(document.activeElement).toBe(document.body);
  rerender(<Field isFocused ref={ref} />);
  expect(document.activeElement).toBe(field);
  expect(ref.current).toBe(field);
});

test('an Enter that is held, here or from elsewhere, sends no form and moves no switch again', () => {
  render(
    <>
      <TextInput aria-label="Name" />
      <RadioInput />
      <ToggleSwitch isChecked aria-label="Vault" onToggle={() => {}} />
    </>,
  );
  for (const role of ['textbox', 'radio', 'switch']) {
    const press = (repeat: boolean) => fireEvent.keyDown(screen.getByRole(role), { key: 'Enter', repeat });
    expect([press(false), press(true)]).toEqual([true, false]);
  }
});

test('it neither breaks lines nor sends a message, until Enter is pressed in the text itself', () => {
  const send = vi.fn();
  render(<TextArea onKeyDown={send} />);
  const press = (repeat: boolean) => fireEvent.keyDown(screen.getByRole('textbox'), { key: 'Enter', repeat });
  expect([press(true), send.mock.calls.length]).toEqual([false, 0]);
  expect([press(false), press(true), send.mock.calls.length]).toEqual([true, true, 2]);
});

test('a mixed checkbox stays mixed until its caller says otherwise', async () => {
  const box = () => screen.getByRole<HTMLInputElement>('checkbox');
  const { rerender } = render(<Checkbox checked indeterminate onChange={() => rerender(mixed)} />);
  const mixed = <Checkbox checked indeterminate onChange={() => {}} />;
  await userEvent.click(box());
  expect(box().indeterminate).toBe(true);
  rerender(<Checkbox checked onChange={() => {}} />);
  expect(box().indeterminate).toBe(false);
});

test('a switch is worked by keyboard, and moves only when its caller moves it', async () => {
  const onToggle = vi.fn();
  render(<ToggleSwitch isChecked={false} onToggle={onToggle} text="Job Board" />);
  const track = screen.getByRole('switch', { name: 'Job Board' });
  await userEvent.tab();
  await userEvent.keyboard(' {Enter}');
  expect(onToggle).toHaveBeenCalledTimes(2);
  expect(track.getAttribute('aria-checked')).toBe('false');

  await userEvent.click(screen.getByText('Job Board'));
  expect(onToggle).toHaveBeenCalledTimes(2);
});

test('a label names its field by its text alone, and shows its help to the pointer and the keyboard', async () => {
  render(
    <>
      <InputLabel htmlFor="name" value="" required helpText="As on the tax form">
        Legal name
      </InputLabel>
      <TextInput id="name" />
      <InputLabel value="Notes" helpText="" />
    </>,
  );
  screen.getByRole('textbox', { name: 'Legal name' });
  const icon = screen.getByRole('button'); // one: an empty help has none
  const help = () => screen.queryByRole('tooltip')?.textContent;
  await userEvent.hover(icon);
  expect(help()).toBe('As on the tax form');
  await userEvent.unhover(icon);
  expect(help()).toBeUndefined();
  await userEvent.tab();
  expect(help()).toBe('As on the tax form');
});
