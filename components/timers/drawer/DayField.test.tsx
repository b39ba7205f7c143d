/*
 * Checks that the day field passes on a settled choice alone.
 */
import { fireEvent, render, screen } from '@testing-library/react';
import { useState } from 'react';
import { expect, test, vi } from 'vitest';
import { DayField } from './DayField.tsx';

test('a calendar that is closed without a choice, or emptied, leaves the day as it is', () => {
  const onChange = vi.fn();
  // Holds the day in state as a real parent does, so that a chosen day comes back as a prop.
  function Drawer() {
    const [day, setDay] = useState('2026-03-02');
    return <DayField day={day} onChange={(chosen) => (onChange(chosen), setDay(chosen))} />;
  }
  const { container } = render(<Drawer />);
  const calendar = container.querySelector('input')!;
  const pass = (value: string) => fireEvent.input(calendar, { target: { value } });

  pass('2026-03-05');
  pass('2026-03-02'); // as the Escape key does
  fireEvent.click(screen.getByRole('button', { name: 'Next day' }));
  screen.getByText('2026-03-03');

  pass('');
  fireEvent(calendar, new Event('change'));
  screen.getByText('2026-03-03');
  // The one call is from the arrow, 2 to 3 March; neither the 5th nor the emptied value got
  // through.
  expect(onChange.mock.calls).toEqual([['2026-03-03']]);
});
