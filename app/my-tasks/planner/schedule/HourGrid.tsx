/*
 * Draws one day as a column of hours and turns drags, drops, menu picks and the editor's changes
 * into edits of its blocks. They all pass through `change`, which hands the new day and the edit
 * to `onChange`. The grid holds no copy of the blocks, so an edit shows once it comes back in
 * `blocks`. Its own state is passing: the drop mark, the open event, the open editor and the block
 * in hand. Heights in the grid are minutes since midnight, so pointer, scroll and style values
 * need no conversion.
 */
import { Clock } from 'lucide-react';
import { type DragEvent, type PointerEvent as PointerPress, useEffect, useRef, useState } from 'react';
import { sameId } from '#core/lib/sameId.ts';
import { readDay } from '#core/lib/time.ts';
import { type BlockEdit, editIn, indexOfBlock, replaceBlock } from '#core/planning/replaceBlock.ts';
import { type PlanItem, resolvePlanItem } from '#core/planning/resolvePlanItem.ts';
import type { Commitment, TimeBlock } from '#core/records/planning.ts';
import type { Project } from '#core/records/project.ts';
import type { CalendarEvent } from '#core/records/settings.ts';
import type { Task } from '#core/records/task.ts';
import { useSelect } from '#core/store/useAppContext.ts';
import { useSteadyCallback } from '#ui/hooks/useSteadyCallback.ts';
import { useToday } from '#ui/hooks/useToday.ts';
import { toastUndoable } from '#ui/toasts/toasts.ts';
import { AddBlockMenu } from './AddBlockMenu.tsx';
import { BlockEditor } from './BlockEditor.tsx';
import { blockLook } from './blockLook.ts';
import { formatClock } from './clockTimes.ts';
import { EventDialog } from './EventDialog.tsx';
import { HourLines, minuteOfDay, NowLine } from './HourLines.tsx';
import { layoutCalendarEvents } from './layoutCalendarEvents.ts';
import { acrossDay, placeInColumns } from './placeInColumns.ts';
import { ScheduleBlock } from './ScheduleBlock.tsx';
import { ScheduleEvent } from './ScheduleEvent.tsx';
import { blockInGap, drawnBlock, droppedBlock, dropStart, movedBlock, stretchedBlock } from './timeBlocks.ts';
import type { TimerRequest } from './timerRequest.ts';
import { pointerMinutes, useBlockGesture } from './useBlockGesture.ts';
import { useEditedBlock } from './useEditedBlock.ts';

/**
 * One shared array, so a list that is left out keeps its identity between renders.
 */
const NONE: readonly never[] = [];

export interface HourGridProps {
  readonly date: string;
  readonly blocks: readonly TimeBlock[];
  /** Gets the whole day, and what has changed of it. */
  readonly onChange: (blocks: readonly TimeBlock[], edit: BlockEdit) => void;
  /** Blocks find their tasks here first, then in `lookupTasks`. */
  readonly todayTasks: readonly Task[];
  readonly lookupTasks?: readonly Task[];
  readonly commitments?: readonly Commitment[];
  readonly projects: readonly Project[];
  /** What stands on the day, to be given an hour. */
  readonly planned?: readonly PlanItem[];
  /** Those of this day. */
  readonly calendarEvents: readonly CalendarEvent[];
  readonly hideHeader?: boolean;
  readonly onStartTimer?: (request: TimerRequest) => void;
  /** Gets the id of the plan entry. */
  readonly onEditCommitment?: (entryId: string) => void;
  /** Told when a block is opened to write on it, and when it is closed. */
  readonly onWriting?: (isWriting: boolean) => void;
}

/** What a drag from the lists carries: the id of a plan entry. Browsers list the types in small letters. */
const ENTRY = 'text/taskid';
/** For days other than today: where they begin to show, and from when on time is blocked. */
const MORNING = 7 * 60;
const WORK_BEGINS = 9 * 60;

/** The hours of a day: one pixel for each minute. */
export function HourGrid({
  date,
  blocks,
  onChange,
  todayTasks,
  lookupTasks = NONE,
  commitments = NONE,
  projects,
  planned = NONE,
  calendarEvents,
  hideHeader = false,
  onStartTimer,
  onEditCommitment,
  onWriting,
}: HourGridProps) {
  const isDark = useSelect('dark', (dark) => dark);
  const isToday = useToday() === date;
  // `area` is the box that scrolls; `grid` is the full day inside it, against which pointer
  // heights are measured.
  const area = useRef<HTMLDivElement>(null);
  const grid = useRef<HTMLDivElement>(null);
  const [dropMinute, setDropMinute] = useState<number>();
  const { edited, ...editor } = useEditedBlock(blocks);
  const isWriting = edited !== undefined;
  // Told in an effect, since the parent may set state on it, which it must not do while this
  // component renders. It also reports false once at the start.
  useEffect(() => onWriting?.(isWriting), [onWriting, isWriting]);
  const [openEvent, setOpenEvent] = useState<CalendarEvent>();

  // Without `former` a block is added, without `changed` one is removed, and with both one
  // replaces the other. `others` are the blocks known to stand beside it, which undo and the
  // editor pass along.
  const change = (former: TimeBlock | undefined, changed: TimeBlock | undefined, others?: readonly TimeBlock[]) => {
    const edit = editIn(blocks, { former, changed, ...(others && { others }) });
    onChange(replaceBlock(blocks, edit), edit);
  };
  // Undo may be pressed long after the deletion, when the blocks have changed. The steady callback
  // is there so that it works on the day as it is then, not on the one this render has seen.
  const putBack = useSteadyCallback((block: TimeBlock, others: readonly TimeBlock[]) =>
    change(undefined, block, others),
  );
  const remove = (block: TimeBlock) => {
    change(block, undefined);
    // `blocks` still contains the deleted one in this render, so the neighbours are worked out
    // here rather than read.
    const others = replaceBlock(blocks, { former: block });
    // An empty one is drawn again as quickly.
    if (block.label || block.taskId) toastUndoable('Time block deleted', () => putBack(block, others));
  };
  // A finished drag ends in `change` like the other edits; `held` carries the block as it looks
  // during the drag.
  const { held, begin, wasGesture } = useBlockGesture(grid, change);

  // A free block has no item. Commitments are missing from the second search because the first has
  // already gone through them.
  const itemOf = (taskId: string | null) =>
    taskId === null
      ? undefined
      : (resolvePlanItem(taskId, todayTasks, commitments) ?? resolvePlanItem(taskId, lookupTasks));
  const lookOf = (block: TimeBlock) => {
    const item = itemOf(block.taskId);
    // Only tasks are looked up in the projects; for other items the look gets no project colour.
    const project = item?.kind === 'task' && projects.find(({ id }) => sameId(id, item.project_id));
    return blockLook(block, item, project ? project.client_color : undefined, isDark);
  };

  useEffect(() => {
    const box = area.current!;
    const isCalm = matchMedia('(prefers-reduced-motion: reduce)').matches;
    // Puts the present minute in the middle: at 14:00, which is 840, a box 600 high scrolls to
    // 540. People who ask for less motion get a jump.
    if (isToday) box.scrollTo({ top: minuteOfDay() - box.clientHeight / 2, behavior: isCalm ? 'auto' : 'smooth' });
    else box.scrollTo({ top: MORNING });
    // oxlint-disable-next-line react/exhaustive-deps -- once: later the person has scrolled
  }, []);

  const onDragOver = (event: DragEvent) => {
    // Browsers hide the data itself until the drop, so during the drag only its type can be
    // checked.
    if (!event.dataTransfer.types.includes(ENTRY)) return;
    // Marks the grid as a place to drop on; without it the browser would send no drop event.
    event.preventDefault();
    setDropMinute(dropStart(pointerMinutes(event, grid.current!)));
  };
  const onDrop = (event: DragEvent) => {
    // Cleared before the id is checked, as no dragleave follows a drop and the mark would stay.
    setDropMinute(undefined);
    const id = event.dataTransfer.getData(ENTRY);
    if (!id) return;
    event.preventDefault();
    change(undefined, droppedBlock(id, pointerMinutes(event, grid.current!)));
  };

  // The block in hand lies over the others, which stay where they are until it is let go.
  const heldAt = held?.changed ? indexOfBlock(blocks, held.former) : -1;
  // The index is taken before the held block is filtered out, so the others keep their keys. The
  // held one is drawn under its old index, which lets React keep its element; a newly drawn one
  // has -1. `block` is carried whole beside the spread fields, so that no layout values end up in
  // an edit.
  const placedBlocks = placeInColumns(
    blocks.map((block, at) => ({ ...block, block, at })).filter(({ at }) => at !== heldAt),
  );
  const placedEvents = layoutCalendarEvents(calendarEvents, date);
  const onAdd = (entryId: string | null) => {
    // Looks for room from now on, or from 9:00 on other days, and counts calendar events as taken
    // time as well.
    const block = blockInGap(entryId, isToday ? minuteOfDay() : WORK_BEGINS, [...blocks, ...placedEvents]);
    change(undefined, block);
    editor.open(block);
    // Leaves an hour in view above the new block.
    area.current!.scrollTo({ top: block.startMin - 60 });
  };
  const blockProps = (block: TimeBlock) => ({
    block,
    look: lookOf(block),
    onMoveStart: (press: PointerPress) => {
      // Remembers how far below its top the block was gripped. Pressed at 610, a block from 600
      // has an offset of 10, so a pointer at 700 puts its start at 690 instead of jumping to the
      // pointer.
      const offset = pointerMinutes(press, grid.current!) - block.startMin;
      begin(press, block, (minute) => movedBlock(block, minute - offset));
    },
    onStretchStart: (press: PointerPress) => begin(press, block, (minute) => stretchedBlock(block, minute)),
    // Letting go after a drag also causes a click, which must not open the editor.
    onOpen: () => !wasGesture() && editor.open(block),
    onDelete: () => remove(block),
  });

  return (
    <section aria-label="Day schedule" className="tlm-schedule">
      {!hideHeader && (
        <header className="flex flex-wrap items-center gap-x-2 border-b border-line px-3 py-2">
          <Clock className="tlm-i text-ink-3" />
          <h2 className="flex-auto font-semibold">{readDay(date)?.format('dddd, MMMM D')}</h2>
          <small className="pl-6 text-11 text-ink-3">Drag tasks here, or drag the grid to block time</small>
        </header>
      )}
      <AddBlockMenu planned={planned.filter(({ kind }) => kind !== 'lead')} onAdd={onAdd} />
      <div ref={area} className="tlm-scrollbar min-h-0 flex-1 overflow-auto py-2">
        <div
          ref={grid}
          role="presentation"
          className="tlm-hours"
          onPointerDown={(press) => {
            // Presses on blocks and events bubble up to here; only one on the bare grid draws.
            if (press.target !== press.currentTarget) return;
            const pressed = pointerMinutes(press, press.currentTarget);
            // There is no former block, so letting go adds one. The first move draws it from the
            // pressed minute, and later moves stretch what is already there.
            begin(press, undefined, (minute, before) =>
              before ? stretchedBlock(before, minute) : drawnBlock(pressed, minute),
            );
          }}
          onDragOver={onDragOver}
          onDragLeave={({ currentTarget, relatedTarget }) => {
            // The event also fires when the pointer passes onto a child of the grid, where the
            // mark has to stay.
            if (!currentTarget.contains(relatedTarget as Node | null)) setDropMinute(undefined);
          }}
          onDrop={onDrop}
        >
          <HourLines />
          <ul aria-label="Calendar" className="contents">
            {placedEvents.map((placed, at) => (
              <ScheduleEvent key={at} placed={placed} blocks={placedBlocks} onOpen={() => setOpenEvent(placed.event)} />
            ))}
          </ul>
          <ul aria-label="Time blocks" className="contents">
            {[
              ...placedBlocks.map((placed) => (
                <ScheduleBlock
                  key={placed.at}
                  {...blockProps(placed.block)}
                  across={acrossDay(placed, 'block', placedEvents)}
                />
              )),
              held?.changed && <ScheduleBlock key={heldAt} {...blockProps(held.changed)} isHeld />,
            ]}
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
          block={edited.block}
          wasMoved={edited.wasMoved}
          item={itemOf(edited.block.taskId)}
          onChange={(changed) => {
            // The block as the editor last knew it is the one to be replaced. `take` then makes
            // the changed one the known form; without it the next letter would look for a block
            // that no longer exists.
            change(edited.block, changed, edited.others);
            editor.take(changed);
          }}
          onDelete={() => {
            remove(edited.block);
            editor.close();
          }}
          onClose={editor.close}
          onStartTimer={onStartTimer}
          onEditCommitment={onEditCommitment}
        />
      )}
      {openEvent && <EventDialog event={openEvent} onClose={() => setOpenEvent(undefined)} />}
    </section>
  );
}
