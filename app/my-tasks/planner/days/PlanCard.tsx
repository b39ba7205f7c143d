import { CalendarArrowDown, Check, ListPlus, RedoDot, X } from 'lucide-react';
import { memo } from 'react';
import { usePlanItem } from '#components/planning/usePlanItem.ts';
import { dragTask } from '#components/tasks/row/dragTask.ts';
import { commitmentIdOf } from '#core/planning/resolvePlanItem.ts';
import { IconButton } from '#ui/forms/IconButton.tsx';
import { DueMark } from '../card/DueMark.tsx';
import { ItemCard } from '../card/ItemCard.tsx';
import { usePlannerActions } from '../state/PlannerState.ts';
import { FocusEnd, FocusStart } from './FocusControls.tsx';
import { LeadCard } from './LeadCard.tsx';

interface PlanCardProps {
  readonly id: string;
  /** Of the column. */
  readonly date: string;
  readonly today: string;
  readonly isFinished: boolean;
  readonly isWide: boolean;
  readonly hasFocus: boolean;
}

/** One entry of a day. */
export const PlanCard = memo(function PlanCard({ id, date, today, isFinished, isWide, hasFocus }: PlanCardProps) {
  const { open, remove, move } = usePlannerActions();
  const item = usePlanItem(id);
  if (!item) return null;
  if (item.kind === 'lead') return <LeadCard lead={item} isLine={isWide} />;
  const task = item.kind === 'task' && isWide && hasFocus ? item : undefined;
  return (
    <ItemCard
      item={item}
      data-entry={id}
      className={`${isFinished ? 'is-finished' : ''} ${isWide ? 'is-line' : ''}`}
      onOpen={open}
      {...dragTask(id, { from: date })}
      start={task && <FocusStart task={task} />}
      aside={task && <FocusEnd task={task} />}
      facts={<DueMark due={item.due} isLate={item.due !== null && date > item.due} hasSign />}
      actions={
        <>
          {item.kind === 'commitment' && <CommitmentButtons id={id} title={item.title} taskId={item.task_id} />}
          {date !== today && (
            <IconButton
              Icon={CalendarArrowDown}
              label="Move to today"
              subject={item.title}
              onClick={() => void move(id, date, today)}
            />
          )}
          <IconButton
            Icon={X}
            label="Remove from this day"
            subject={item.title}
            onClick={() => void remove(date, id)}
          />
        </>
      }
    />
  );
});

interface CommitmentButtonsProps {
  /** Of the plan entry. */
  readonly id: string;
  readonly title: string;
  readonly taskId: string | null;
}

function CommitmentButtons({ id, title, taskId }: CommitmentButtonsProps) {
  const { askForProgress, promoteCommitment, finishCommitment } = usePlannerActions();
  const commitmentId = commitmentIdOf(id)!;
  return (
    <>
      <IconButton
        Icon={RedoDot}
        label="Made progress — carry forward"
        subject={title}
        onClick={() => askForProgress(id)}
      />
      {!taskId && (
        <IconButton
          Icon={ListPlus}
          label="Make this a task"
          subject={title}
          onClick={() => void promoteCommitment(commitmentId)}
        />
      )}
      <IconButton
        Icon={Check}
        label="Mark commitment done"
        subject={title}
        onClick={() => void finishCommitment(commitmentId)}
      />
    </>
  );
}
