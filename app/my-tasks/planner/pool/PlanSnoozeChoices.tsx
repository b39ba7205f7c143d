import { CalendarRange, Sun, Sunrise } from 'lucide-react';
import { type ReactNode, useEffect, useEffectEvent, useId, useRef } from 'react';
import { dayIn } from '#core/lib/time.ts';
import { Menu } from '#ui/overlay/Menu.tsx';
import { MenuItem } from '#ui/overlay/MenuItem.tsx';
import { PickDate } from '../card/PickDate.tsx';

/** Both get "YYYY-MM-DD". */
export interface PlanChoices {
  readonly onPlan: (day: string) => void;
  readonly onSnoozeUntil: (day: string) => void;
}

/** Milliseconds in which a browser may scroll to the field whose calendar it opens. */
const OPENING = 500;

export function PlanSnoozeChoices({ onPlan, onSnoozeUntil, onClose }: PlanChoices & { readonly onClose: () => void }) {
  const menu = useRef<HTMLDivElement>(null);
  const calendarOpenedAt = useRef(-OPENING);
  const onScroll = useEffectEvent(({ target, timeStamp }: Event) => {
    const isOwn = menu.current?.contains(target as Node) || timeStamp - calendarOpenedAt.current < OPENING;
    if (!isOwn) onClose();
  });
  useEffect(() => {
    const listen = (event: Event) => onScroll(event);
    window.addEventListener('scroll', listen, true); // the capture phase hears the lists inside the page as well
    return () => window.removeEventListener('scroll', listen, true);
  }, []);

  const closing = (choose: (day: string) => void) => (day: string) => {
    onClose();
    choose(day);
  };
  const [plan, snooze] = [closing(onPlan), closing(onSnoozeUntil)];
  const onCalendar = () => void (calendarOpenedAt.current = performance.now());
  return (
    <div ref={menu}>
      <Menu label="Plan or snooze">
        <Group title="Plan for" note="You'll pick it up that day. Slips if it passes unfinished.">
          <MenuItem Icon={Sun} label="Today" onPick={() => plan(dayIn(0))} />
          <MenuItem Icon={Sunrise} label="Tomorrow" onPick={() => plan(dayIn(1))} />
          <MenuItem Icon={CalendarRange} label="Next week" onPick={() => plan(dayIn(7))} />
          <PickDate from={dayIn(0)} onPick={plan} onOpen={onCalendar} />
        </Group>
        <hr />
        <Group title="Snooze until" note="Waiting on someone — hidden until then, no slip.">
          <MenuItem Icon={CalendarRange} label="Next week" onPick={() => snooze(dayIn(7))} />
          <PickDate from={dayIn(1)} onPick={snooze} onOpen={onCalendar} />
        </Group>
      </Menu>
    </div>
  );
}

interface GroupProps {
  readonly title: string;
  readonly note: string;
  readonly children: ReactNode;
}

function Group({ title, note, children }: GroupProps) {
  const noteId = useId();
  return (
    <div role="group" aria-label={title} aria-describedby={noteId}>
      <p className="tlm-menu-title pb-0 font-semibold text-ink">{title}</p>
      <p id={noteId} className="px-2.5 pb-1.5 text-11 text-ink-3">
        {note}
      </p>
      {children}
    </div>
  );
}
