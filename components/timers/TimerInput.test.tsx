/*
 * Checks how TimerInput splits seconds into three number fields and puts them together again,
 * first by setting one part, then by typing and pasting whole times. The small Form gives the
 * input a parent that remembers its value.
 */
import { fireEvent, render, screen } from '@testing-library/react';
import userEvent from '@testing-library/user-event';
import { useState } from 'react';
import { expect, test } from 'vitest';
import { TimerInput } from './TimerInput.tsx';

/**
 * TimerInput is controlled, so without this state a change would be reported but not shown.
 */
function Form({ start, onChange }: { readonly start: number; readonly onChange: (seconds: number) => void }) {
  const [value, setValue] = useState(start);
  const change = (seconds: number) => {
    setValue(seconds);
    onChange(seconds);
  };
  return <TimerInput label="Duration" value={value} onChange={change} />;
}

/**
 * Hours, minutes, seconds in the order of the page; a part of zero reads as ''.
 */
const texts = () => screen.getAllByRole<HTMLInputElement>('spinbutton').map(({ value }) => value);

// 3661 s is 1:01:01. Typing 75 minutes is capped at 59, which adds 58 × 60 and gives 7141. Hours
// have no cap, and -3 counts as 0.
test.each([
  [3661, 'minutes', '75', ['1', '59', '1'], 3600 + 3540 + 1],
  [3661, 'hours', '-3', ['', '1', '1'], 61],
  [3661, 'hours', '250', ['250', '1', '1'], 900_061],
  [3661, 'seconds', '', ['1', '1', ''], 3660],
  [0, 'seconds', '7', ['', '', '7'], 7],
])('of %i s, the %s become "%s"', (start, part, typed, shown, seconds) => {
  let told = start;
  render(<Form start={start} onChange={(now) => (told = now)} />);
  fireEvent.change(screen.getByLabelText(`Duration, ${part}`), { target: { value: typed } });
  expect(texts()).toEqual(shown);
  expect(told).toBe(seconds);
});

// A typed mark moves on to the minutes, so the 7 seconds stay. A pasted clock time replaces
// everything, while "2.5" is none and sets just the hours to 2.
test.each([
  ['typed', '2:45', ['2', '45', '7']],
  ['typed', '2,45', ['2', '45', '7']],
  ['pasted', '02:45', ['2', '45', '']],
  ['pasted', ' 2:45:10 ', ['2', '45', '10']],
  ['pasted', '2.5', ['2', '', '7']],
])('%s "%s" is no 245 hours', async (how, text, shown) => {
  render(<Form start={7} onChange={() => undefined} />);
  await userEvent.click(screen.getByLabelText('Duration, hours'));
  await (how === 'typed' ? userEvent.keyboard(text) : userEvent.paste(text));
  expect(texts()).toEqual(shown);
});
