import './schedule.css';
import { Clock } from 'lucide-react';
import { type DragEvent, useEffect, useRef, useState } from 'react';
import { sameId } from '#core/lib/sameId.ts';
import { readDay } from '#core/lib/time.ts';
import { resolvePlanItem } from '#core/planning/resolvePlanItem.ts';
import type { Commitment, TimeBlock } from '#core/records/planning.ts';
import type { Project } from '#core/records/project.ts';
import type { CalendarEvent } from '#core/records/settings.ts';
import type { Task } from '#core/records/task.ts';
import { useSelect } from '#core/store/useAppContext.ts';
import { useToday } from '#ui/hooks/useToday.ts';
import { BlockEditor } from './BlockEditor.tsx';
import { blockLook } from './blockLook.ts';
import { formatClock } from './clockTimes.ts';
import { EventDialog } from './EventDialog.tsx';
import { HourLines, minuteOfDay, NowLine } from './HourLines.tsx';
import { useKeptSchedule } from './keptSchedule.ts';
import { layoutCalendarEvents } from './layoutCalendarEvents.ts';
import { ScheduleBlock } from './ScheduleBlock.tsx';
import { ScheduleEvent } from './ScheduleEvent.tsx';
import { drawnBlock, droppedBlock, dropStart, movedBlock, replaceBlock, stretchedBlock } from './timeBlocks.ts';
import type { TimerRequest } from './timerRequest.ts';
import { pointerMinutes, useBlockGesture } from './useBlockGesture.ts';

interface DayScheduleProps extends Omit<DayHoursProps, 'date' | 'blocks' | 'onChange'> {
  /** "YYYY-MM-DD"; today when left out. */
  readonly date?: string;
  /** The day's blocks as the server has them. Changes of them show at once. */
  readonly initialBlocks?: readonly TimeBlock[];
  /** Gets all blocks of the day after each change. Without it they stay on this machine. */
  readonly onPersist?: (date: string, blocks: readonly TimeBlock[]) => void;
}

const NONE: readonly never[] = [];

/** A day by the hour: blocks of time for what the person means to do, beside the events of their calendar. */
export function DaySchedule({ date, initialBlocks = NONE, onPersist, ...hours }: DayScheduleProps) {
  const today = useToday();
  const day = date ?? today;
  if (!onPersist) return <KeptHours key={day} {...hours} date={day} />;
  return (
    <DayHours key={day} {...hours} date={day} blocks={initialBlocks} onChange={(blocks) => onPersist(day, blocks)} />
  );
}

function KeptHours(hours: Omit<DayHoursProps, 'blocks' | 'onChange'>) {
  const [blocks, setBlocks] = useKeptSchedule(hours.date);
  return <DayHours {...hours} blocks={blocks} onChange={setBlocks} />;
}

interface DayHoursProps {
  readonly date: string;
  readonly blocks: readonly TimeBlock[];
  readonly onChange: (blocks: readonly TimeBlock[]) => void;
  /** Blocks find their tasks here first, then in `lookupTasks`. */
  readonly todayTasks: readonly Task[];
  readonly lookupTasks?: readonly Task[];
  readonly commitments?: readonly Commitment[];
  readonly projects: readonly Project[];
  /** Those of this day. */
  readonly calendarEvents: readonly CalendarEvent[];
  readonly hideHeader?: boolean;
  readonly onStartTimer?: (request: TimerRequest) => void;
  /** Gets the id of the plan entry. */
  readonly onEditCommitment?: (entryId: string) => void;
}

/** What a drag from the lists carries: the id of a plan entry. Browsers list the types in small letters. */
const ENTRY = 'text/taskid';
/** Where a day begins to show that isn't today. */
const MORNING = 7 * 60;

function DayHours({
  date,
  blocks,
  onChange,
  todayTasks,
  lookupTasks = NONE,
  commitments = NONE,
  projects,
  calendarEvents,
  hideHeader = false,
  onStartTimer,
  onEditCommitment,
}: DayHoursProps) {
  const isDark = useSelect('dark', (dark) => dark);
  const isToday = useToday() === date;
  const area = useRef<HTMLDivElement>(null);
  const grid = useRef<HTMLDivElement>(null);
  const [dropMinute, setDropMinute] = useState<number>();
  const [edited, setEdited] = useState<TimeBlock>();
  const [openEvent, setOpenEvent] = useState<CalendarEvent>();

  const change = (former: TimeBlock | undefined, changed: TimeBlock | undefined) =>
    onChange(replaceBlock(blocks, former, changed));
  const { held, begin, wasGesture } = useBlockGesture(grid, change);

  const itemOf = ({ taskId }: TimeBlock) =>
    taskId === null
      ? undefined
      : (resolvePlanItem(taskId, todayTasks, commitments) ?? resolvePlanItem(taskId, lookupTasks));
  const lookOf = (block: TimeBlock) => {
    const item = itemOf(block);
    const project = item?.kind === 'task' && projects.find(({ id }) => sameId(id, item.project_id));
    return blockLook(block, item, project ? project.client_color : undefined, isDark);
  };

  useEffect(() => {
    const box = area.current!;
    if (isToday) box.scrollTo({ top: minuteOfDay() - box.clientHeight / 2, behavior: 'smooth' });
    else box.scrollTo({ top: MORNING });
    // oxlint-disable-next-line react/exhaustive-deps -- once: later the person has scrolled
  }, []);

  const onDragOver = (event: DragEvent) => {
    if (!event.dataTransfer.types.includes(ENTRY)) return;
    event.preventDefault();
    setDropMinute(dropStart(pointerMinutes(event, grid.current!)));
  };
  const onDrop = (event: DragEvent) => {
    setDropMinute(undefined);
    const id = event.dataTransfer.getData(ENTRY);
    if (!id) return;
    event.preventDefault();
    change(undefined, droppedBlock(id, pointerMinutes(event, grid.current!)));
  };

  const shown = held?.changed ? replaceBlock(blocks, held.former, held.changed) : blocks;
  return (
    <section aria-label="Day schedule" className="tlm-schedule">
      {!hideHeader && (
        <header className="flex items-center gap-2 border-b border-line px-3 py-2">
          <Clock className="tlm-i text-ink-3" />
          <h2 className="flex-none font-semibold">{readDay(date)?.format('dddd, MMMM D')}</h2>
          <small className="flex-1 text-right text-11 text-ink-3">
            Drag tasks here, or drag the grid to block time
          </small>
        </header>
      )}
      <div ref={area} className="tlm-scrollbar min-h-0 flex-1 overflow-auto py-2">
        <div
          ref={grid}
          role="presentation"
          className="tlm-hours"
          onPointerDown={(press) => {
            if (press.target !== press.currentTarget) return;
            const pressed = pointerMinutes(press, press.currentTarget);
            begin(press, undefined, (minute, before) =>
              before ? stretchedBlock(before, minute) : drawnBlock(pressed, minute),
            );
          }}
          onDragOver={onDragOver}
          onDragLeave={({ currentTarget, relatedTarget }) => {
            if (!currentTarget.contains(relatedTarget as Node | null)) setDropMinute(undefined);
          }}
          onDrop={onDrop}
        >
          <HourLines />
          <ul aria-label="Calendar" className="contents">
            {layoutCalendarEvents(calendarEvents).map((placed, at) => (
              <ScheduleEvent key={at} placed={placed} onOpen={() => setOpenEvent(placed.event)} />
            ))}
          </ul>
          <ul aria-label="Time blocks" className="contents">
            {shown.map((block, at) => (
              <ScheduleBlock
                key={at}
                block={block}
                look={lookOf(block)}
                isHeld={block === held?.changed}
                onMoveStart={(press) => {
                  const offset = pointerMinutes(press, grid.current!) - block.startMin;
                  begin(press, block, (minute) => movedBlock(block, minute - offset));
                }}
                onStretchStart={(press) => begin(press, block, (minute) => stretchedBlock(block, minute))}
                onOpen={() => !wasGesture() && setEdited(block)}
                onDelete={() => change(block, undefined)}
              />
            ))}
          </ul>
          {isToday && <NowLine />}
          {dropMinute !== undefined && (
            <div className="tlm-drop-time" style={{ top: dropMinute }}>
              {formatClock(dropMinute)}
            </div>
          )}
        </div>
      </div>
      {edited && (
        <BlockEditor
          block={edited}
          item={itemOf(edited)}
          onChange={(changed) => {
            change(edited, changed);
            setEdited(changed);
          }}
          onDelete={() => {
            change(edited, undefined);
            setEdited(undefined);
          }}
          onClose={() => setEdited(undefined)}
          onStartTimer={onStartTimer}
          onEditCommitment={onEditCommitment}
        />
      )}
      {openEvent && <EventDialog event={openEvent} onClose={() => setOpenEvent(undefined)} />}
    </section>
  );
}
