import { ArrowDown, ArrowUp, Calendar, Move, Sun, Sunrise } from 'lucide-react';
import { useSelect } from '#core/store/useAppContext.ts';
import { Menu } from '#ui/overlay/Menu.tsx';
import { MenuButton } from '#ui/overlay/MenuButton.tsx';
import { MenuItem } from '#ui/overlay/MenuItem.tsx';
import { addDays, nameOf, shortDate } from '../dates.ts';
import { usePlannerActions, usePlannerState } from '../state/PlannerState.ts';
import { isFinished } from './isFinished.ts';
import { PickDate } from './PickDate.tsx';

interface MoveMenuProps {
  /** Of the plan entry. */
  readonly id: string;
  /** Its title. */
  readonly subject: string;
  /** The day that it stands on, if any. */
  readonly date?: string;
}

/** Does what dragging does, for whoever has no mouse: puts a card on a day, and in its place there. */
export function MoveMenu({ id, subject, date }: MoveMenuProps) {
  return (
    <span className="plan-card-move">
      <MenuButton Icon={Move} label="Move" subject={subject} menuClassName="tlm-menu w-52">
        {(close) => <Places id={id} date={date} onClose={close} />}
      </MenuButton>
    </span>
  );
}

interface PlacesProps extends Pick<MoveMenuProps, 'id' | 'date'> {
  readonly onClose: () => void;
}

/** Days from today on that are named one by one. */
const NAMED = 7;

function Places({ id, date, onClose }: PlacesProps) {
  const { today, days } = usePlannerState();
  const { move, reorder } = usePlannerActions();
  const tomorrow = addDays(today, 1);
  const statusLists = useSelect('statusLists', (rows) => rows);
  const all = (date && days.get(date)) || [];
  const own = all.find((item) => item.id === id);
  const items = all.filter((item) => own && isFinished(item, statusLists) === isFinished(own, statusLists));
  const at = items.findIndex((item) => item.id === id);

  /** Whoever moves a card by the keyboard goes with it, as far as its new place is in view. */
  const follow = (change: Promise<void>) => {
    onClose();
    void change;
    requestAnimationFrame(() => document.querySelector<HTMLElement>(`[data-entry="${id}"] button`)?.focus());
  };
  const put = (day: string) => follow(move(id, date, day));
  return (
    <Menu label="Move">
      {date && at > 0 && (
        <MenuItem Icon={ArrowUp} label="Up" onPick={() => follow(reorder(date, id, items[at - 1]!.id))} />
      )}
      {date && at >= 0 && at < items.length - 1 && (
        <MenuItem Icon={ArrowDown} label="Down" onPick={() => follow(reorder(date, id, items[at + 2]?.id))} />
      )}
      {date && items.length > 1 && <hr />}
      {Array.from({ length: NAMED }, (_, count) => addDays(today, count))
        .filter((day) => day !== date)
        .map((day) => (
          <MenuItem
            key={day}
            Icon={{ [today]: Sun, [tomorrow]: Sunrise }[day] ?? Calendar}
            label={day > tomorrow ? `${nameOf(day, today)}, ${shortDate(day)}` : nameOf(day, today)}
            onPick={() => put(day)}
          />
        ))}
      <PickDate from={today} onPick={put} />
    </Menu>
  );
}
