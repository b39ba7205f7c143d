import { useState } from 'react';
import { now } from '#core/lib/time.ts';
import { TextInput } from '#ui/forms/TextInput.tsx';
import { Menu } from '#ui/overlay/Menu.tsx';

/** Days for which tasks are often put off, and any other. */
export function SnoozeDays({ onPick }: { readonly onPick: (day: string) => void }) {
  const [day, setDay] = useState('');
  const today = now();
  const offered = [
    { label: '1 week', date: today.add(7, 'day') },
    { label: 'Next Sunday', date: today.add(7 - today.day(), 'day') },
  ];
  return (
    <>
      <Menu label="Snooze">
        {offered.map(({ label, date }) => (
          <button
            key={label}
            type="button"
            role="menuitem"
            className="tlm-menu-item"
            onClick={() => onPick(date.format('YYYY-MM-DD'))}
          >
            <span className="flex-1">{label}</span>
            <span className="text-ink-3">{date.format('MMM D')}</span>
          </button>
        ))}
      </Menu>
      <form
        className="flex gap-2 p-2"
        onSubmit={(event) => {
          event.preventDefault();
          if (day) onPick(day);
        }}
      >
        <TextInput
          type="date"
          size="sm"
          aria-label="Date"
          value={day}
          onChange={(event) => setDay(event.target.value)}
        />
        <button type="submit" className="tlm-btn btn-secondary" disabled={!day}>
          Go
        </button>
      </form>
    </>
  );
}
