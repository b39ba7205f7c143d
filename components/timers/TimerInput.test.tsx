import { fireEvent, render, screen } from '@testing-library/react';
import { useState } from 'react';
import { expect, test } from 'vitest';
import { TimerInput } from './TimerInput.tsx';

function Form({ start, onChange }: { readonly start: number; readonly onChange: (seconds: number) => void }) {
  const [value, setValue] = useState(start);
  const change = (seconds: number) => {
    setValue(seconds);
    onChange(seconds);
  };
  return <TimerInput label="Duration" value={value} onChange={change} />;
}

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
  expect(screen.getAllByRole('spinbutton').map((field) => (field as HTMLInputElement).value)).toEqual(shown);
  expect(told).toBe(seconds);
});
