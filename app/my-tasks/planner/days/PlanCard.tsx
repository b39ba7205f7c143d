/*
 * Chooses what the card of an entry shows and what can be done with it, and leaves the drawing to
 * ItemCard. Leads take a short way out: they can be opened at most. Tasks and commitments can be
 * dragged, moved and removed, and these actions go to the planner's shared actions with the
 * entry's id and the date of the column. The timer, status and faces join in for tasks when the
 * column is wide and has focus.
 */
import { CalendarArrowDown, X } from 'lucide-react';
import { memo } from 'react';
import { dragTask } from '#components/tasks/row/dragTask.ts';
import { useMayOpen } from '#core/navigation/useMayOpen.ts';
import type { PlanItem, PlannedTask } from '#core/planning/resolvePlanItem.ts';
import { IconButton } from '#ui/forms/IconButton.tsx';
import { passFocusOn } from '#ui/overlay/passFocusOn.ts';
import { CommitmentButtons } from '../card/CommitmentButtons.tsx';
import { DueMark } from '../card/DueMark.tsx';
import { ItemCard } from '../card/ItemCard.tsx';
import { MoveMenu } from '../card/MoveMenu.tsx';
import { usePlannerActions } from '../state/PlannerState.ts';
import { FocusEnd, FocusStart } from './FocusControls.tsx';

interface PlanCardProps {
  /**
   * Compared by reference, as memo compares props: a changed entry has to arrive as a new object,
   * or the card goes on showing the old one.
   */
  readonly item: PlanItem;
  /** Of the column. */
  readonly date: string;
  readonly today: string;
  /**
   * Worked out by the list and handed in, so the card need not read the status lists itself.
   */
  readonly isFinished: boolean;
  /** It is about to leave. */
  readonly isFading: boolean;
  readonly isWide: boolean;
  readonly hasFocus: boolean;
}

/** One entry of a day. */
export const PlanCard = memo(function PlanCard({
  item,
  date,
  today,
  isFinished,
  isFading,
  isWide,
  hasFocus,
}: PlanCardProps) {
  const { open, remove, move } = usePlannerActions();
  // Asked before the branch on the kind, because hooks must run in the same order in each render.
  const mayOpenLeads = useMayOpen('/crm');
  // A lead gets neither drag data nor action buttons, so it cannot be moved off its day from here.
  // It can be opened only if the person may open the page for leads.
  if (item.kind === 'lead') {
    return (
      <ItemCard
        item={item}
        isLine={isWide}
        onOpen={mayOpenLeads ? open : undefined}
        facts={item.who && <span className="plan-card-due">{item.who}</span>}
      />
    );
  }
  // Undefined for a commitment, a narrow column or a view without focus; both ends of the card
  // then stay empty, and their lookups in the store do not run.
  const task: PlannedTask | undefined = item.kind === 'task' && isWide && hasFocus ? item : undefined;
  // An entry is late when its day in the plan comes after its due date: planned for 2026-11-12 and
  // due on 2026-11-10 is late, due on the 12th is not. Comparing the strings works because year,
  // month and day stand in that order. The drag carries the column's date, so that whoever takes
  // the drop knows which day the entry leaves.
  return (
    <ItemCard
      item={item}
      data-entry={item.id}
      className={`${isFinished ? 'is-finished' : ''} ${isFading ? 'is-fading' : ''}`}
      isLine={isWide}
      onOpen={open}
      {...dragTask(item.id, { from: date })}
      start={task && <FocusStart task={task} />}
      end={task && <FocusEnd task={task} />}
      facts={<DueMark due={item.due} isLate={item.due !== null && date > item.due} hasSign />}
      actions={
        <>
          {/* First: it goes when the pointer takes over, and must not push another button from under it. */}
          <MoveMenu id={item.id} subject={item.title} date={date} />
          {item.kind === 'commitment' && <CommitmentButtons item={item} shown={['progress', 'promote', 'done']} />}
          {date !== today && (
            <IconButton
              ref={passFocusOn}
              Icon={CalendarArrowDown}
              label="Move to today"
              subject={item.title}
              onClick={() => void move(item.id, date, today)}
            />
          )}
          <IconButton
            ref={passFocusOn}
            Icon={X}
            label="Remove from this day"
            subject={item.title}
            onClick={() => void remove(date, item.id)}
          />
        </>
      }
    />
  );
});
