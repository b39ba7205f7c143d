/*
 * Lets a due date be picked from date and time fields or from a list of ready dates. The fields
 * report through pick, which joins day and time; the list hands its date to onPick directly. One
 * flag, isTyping, tells a day being typed from one chosen by pointer, and so decides whether a
 * change of the day field counts at once or waits for Enter, for the focus to leave, or for the
 * panel to go.
 */
import { Calendar } from 'lucide-react';
import {
  type FocusEvent,
  type KeyboardEvent,
  useEffect,
  useEffectEvent,
  useId,
  useMemo,
  useRef,
  useState,
} from 'react';
import { TextInput } from '#ui/forms/TextInput.tsx';
import { OptionList } from '#ui/lists/OptionList.tsx';
import { useHighlight } from '#ui/lists/useHighlight.ts';
import { listDateShortcuts } from './dateShortcuts.ts';

interface DuePanelProps {
  /** Gets "YYYY-MM-DD" or "YYYY-MM-DD HH:mm:ss". */
  readonly onPick: (due: string) => void;
}

/** A day chosen in the calendar counts at once; what is typed, with Enter or on leaving both fields. */
export function DuePanel({ onPick }: DuePanelProps) {
  const [day, setDay] = useState('');
  const [time, setTime] = useState('');
  // Set by keys other than Enter and Escape, cleared by a pick or a press on the day field. A ref,
  // since it must be current within the same event and shows nowhere.
  const isTyping = useRef(false);
  // Day 2026-11-13 with time 14:00 gives "2026-11-13 14:00:00", and without a time just the day. A
  // time alone reports nothing.
  const pick = (picked = day) => {
    isTyping.current = false; // told once
    if (picked) onPick(time ? `${picked} ${time}:00` : picked);
  };
  // The browser's own event: React's comes with each day that the arrow keys pass in the calendar.
  const dayField = useRef<HTMLInputElement>(null);
  // Takes the value from the field itself, so it doesn't depend on the day state having been
  // rendered yet.
  const onChosen = useEffectEvent((chosen: string) => {
    if (!isTyping.current) pick(chosen);
  });
  // Listens once for the panel's life; the effect event still sees the latest time and onPick.
  useEffect(() => {
    const field = dayField.current!;
    const listen = () => onChosen(field.value);
    field.addEventListener('change', listen);
    return () => field.removeEventListener('change', listen);
  }, []);

  // A press beside the panel closes it before its fields lose the focus.
  const onGone = useEffectEvent(() => isTyping.current && pick());
  useEffect(() => () => void onGone(), []);

  const onKeyDown = ({ key }: KeyboardEvent) => {
    // Escape drops what was typed: with the flag cleared, neither the blur nor the unmount reports
    // it.
    if (key === 'Enter') pick();
    else isTyping.current = key !== 'Escape';
  };
  const onBlur = ({ currentTarget, relatedTarget }: FocusEvent) => {
    // Going from the day to the time stays inside the group and is no leaving. A null
    // relatedTarget, when the focus goes nowhere, counts as leaving.
    if (!currentTarget.contains(relatedTarget) && isTyping.current) pick();
  };

  const listId = useId();
  const shortcuts = useMemo(() => listDateShortcuts(), []);
  const groups = useMemo(() => [{ key: 'all', options: shortcuts }], [shortcuts]);
  const list = useHighlight(shortcuts.length, (at) => onPick(shortcuts[at]!.date));
  return (
    <>
      <p className="tlm-menu-title">Set due date</p>
      <div
        role="presentation"
        className="mb-1 grid grid-cols-[1.3fr_1fr] gap-1.5 border-b border-line px-1.5 pt-1 pb-2"
        onKeyDown={onKeyDown}
        onBlur={onBlur}
      >
        <TextInput
          ref={dayField}
          type="date"
          size="sm"
          isFocused
          aria-label="Date"
          className="px-2.5!"
          value={day}
          onPointerDown={() => void (isTyping.current = false)}
          onChange={({ target }) => setDay(target.value)}
        />
        <TextInput
          type="time"
          size="sm"
          aria-label="Time"
          className="px-2.5!"
          value={time}
          onChange={({ target }) => setTime(target.value)}
        />
      </div>
      <OptionList
        id={listId}
        label="Dates"
        groups={groups}
        isChosen={() => false}
        onPick={({ date }) => onPick(date)}
        tabIndex={0}
        onKeyDown={list.onKeyDown}
        highlighted={list.highlighted}
        onHighlight={list.setHighlighted}
        height={200}
      >
        {({ id, display }) => (
          <>
            <Calendar className="tlm-i" />
            {id} <span className="ml-auto text-12 text-ink-3">{display.slice(id.length + 1)}</span>
          </>
        )}
      </OptionList>
    </>
  );
}
