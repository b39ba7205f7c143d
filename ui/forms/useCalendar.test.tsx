import { fireEvent, render, screen } from '@testing-library/react';
import { expect, test, vi } from 'vitest';
import { useCalendar } from './useCalendar.ts';

test('of the days that the arrow keys pass in the calendar, only the chosen one counts', () => {
  const onChange = vi.fn();
  function Day() {
    const { shown, field } = useCalendar('2026-03-02', onChange);
    return (
      <>
        {shown}
        <input {...field} data-testid="calendar" />
      </>
    );
  }
  render(<Day />);
  for (const value of ['2026-03-03', '2026-03-04']) {
    fireEvent.input(screen.getByTestId('calendar'), { target: { value } });
    screen.getByText(value);
  }
  expect(onChange).not.toHaveBeenCalled();
  screen.getByTestId('calendar').dispatchEvent(new Event('change'));
  expect(onChange.mock.calls).toEqual([['2026-03-04']]);
});
