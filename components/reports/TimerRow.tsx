import type { MouseEvent, ReactNode } from 'react';
import type { Timer } from '#core/records/timer.ts';
import { Checkbox } from '#ui/forms/Checkbox.tsx';
import type { RowPlace } from '#ui/lists/LongTableBody.tsx';
import { rowLabel } from '#ui/lists/rowLabel.ts';
import { timerSubject } from '../timers/timerSubject.ts';

/** What a table gives to each of its rows. The functions stay the same, or every row would be drawn at each change. */
export interface TimerRowProps extends RowPlace {
  readonly timer: Timer;
  readonly isSelected: boolean;
  readonly onSelect: (id: Timer['id'], isSelected: boolean) => void;
  readonly onOpen: (timer: Timer) => void;
}

interface TimerRowContent {
  /** Follows the checkbox for the keyboard. */
  readonly afterCheckbox?: ReactNode;
  /** What is said below the timer's id. */
  readonly marks: ReactNode;
  /** The other cells. One with a control of its own wears `cursor-default`. */
  readonly children: ReactNode;
}

/** A timer in a report, which can be selected, and opened with a click on it. */
export function TimerRow(props: TimerRowProps & TimerRowContent) {
  const { timer, isSelected, onSelect, onOpen, afterCheckbox, marks, children, ...place } = props;
  const { id } = timer;
  /** Whoever misses a control means it. */
  const open = ({ target }: MouseEvent) => {
    if (!(target as Element).closest('a, button, .cursor-default')) onOpen(timer);
  };
  return (
    // From the keyboard the timer is opened with the button on its id.
    // oxlint-disable-next-line jsx-a11y/click-events-have-key-events, jsx-a11y/no-noninteractive-element-interactions
    <tr {...place} className="cursor-pointer" onClick={open}>
      <td className="cursor-default">
        <Checkbox
          aria-label={rowLabel(`Select timer ${id}`, timerSubject(timer))}
          checked={isSelected}
          onChange={(event) => onSelect(id, event.target.checked)}
        />
        {afterCheckbox}
      </td>
      <td>
        <button
          type="button"
          className="tlm-badge tlm-target"
          aria-label={rowLabel(`Edit timer ${id}`, timerSubject(timer))}
          onClick={() => onOpen(timer)}
        >
          {id}
        </button>
        {marks}
      </td>
      {children}
    </tr>
  );
}
