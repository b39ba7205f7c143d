import { Check, ListPlus, RedoDot, Trash, Undo2 } from 'lucide-react';
import { memo } from 'react';
import { dragTask } from '#components/tasks/row/dragTask.ts';
import { sameId } from '#core/lib/sameId.ts';
import { daysUntil, readDay } from '#core/lib/time.ts';
import { usePlaces } from '#core/navigation/usePlaces.ts';
import { commitmentIdOf, type PlanItem, type PlannedCommitment } from '#core/planning/resolvePlanItem.ts';
import type { Commitment, PlannedByOther } from '#core/records/planning.ts';
import type { Task } from '#core/records/task.ts';
import { useSelect } from '#core/store/useAppContext.ts';
import { IconButton } from '#ui/forms/IconButton.tsx';
import { HoverTooltip } from '#ui/overlay/HoverTooltip.tsx';
import { DueMark } from '../card/DueMark.tsx';
import { ItemCard } from '../card/ItemCard.tsx';
import { PlanSnoozeMenu } from './PlanSnoozeMenu.tsx';

/** Each control shows only where its function is given. Keep the same functions: a card is drawn for its own sake alone. */
interface PoolCardActions {
  readonly onOpen: (item: PlanItem) => void;
  readonly onDone?: (id: Commitment['id']) => void;
  readonly onProgress?: (id: Commitment['id']) => void;
  readonly onPromote?: (id: Commitment['id']) => void;
  readonly onDelete?: (id: Commitment['id']) => void;
  /** Takes the day off a task that was planned for one. */
  readonly onSnooze?: (taskId: Task['id']) => void;
  /** The days are "YYYY-MM-DD". */
  readonly onPlan?: (taskId: Task['id'], day: string) => void;
  readonly onSnoozeUntil?: (taskId: Task['id'], day: string) => void;
}

interface PoolCardProps extends PoolCardActions {
  readonly item: PlanItem;
}

/** What can be put on a day, by dragging or by its menu. */
export const PoolCard = memo(function PoolCard({ item, onOpen, ...actions }: PoolCardProps) {
  const { id, title } = item;
  const scheduledBy = useSelect('planner', (planner) => planner?.others[id]);
  const slips = useSelect('slipCounts', (counts) => counts[id] ?? 0);
  const { hasPage } = usePlaces();
  if (item.kind === 'lead') {
    const who = item.who && <span className="truncate">{item.who}</span>;
    return <ItemCard item={item} onOpen={hasPage('/crm') ? onOpen : undefined} facts={who} />;
  }
  const isTask = item.kind === 'task';
  return (
    <ItemCard
      {...dragTask(id, { effect: 'copyMove' })}
      item={item}
      onOpen={onOpen}
      facts={
        <>
          {scheduledBy && scheduledBy.length > 0 && <ScheduledBy people={scheduledBy} />}
          {isTask && slips > 1 && (
            <HoverTooltip
              text={`Planned and passed ${slips} times without finishing.`}
              className="tlm-badge badge-warning"
            >
              ⤺ {slips}
            </HoverTooltip>
          )}
          <DueMark due={item.due} isLate={item.due !== null && daysUntil(item.due)! <= 0} />
          {isTask && <WhenToGoOn id={id} title={title} {...actions} />}
        </>
      }
      actions={!isTask && <CommitmentButtons item={item} {...actions} />}
    />
  );
});

/** Who else means to work on it. */
function ScheduledBy({ people }: { readonly people: readonly PlannedByOther[] }) {
  const [first] = people;
  const name = first?.user.trim().split(/\s+/)[0] || 'Someone';
  const others = people.length > 1 ? ` +${people.length - 1}` : '';
  return (
    <HoverTooltip
      text={people.map(({ user, date }) => `${user} · ${readDay(date)?.format('ddd, MMM D') ?? date}`).join('\n')}
      className="inline-flex min-w-0 items-center gap-1"
    >
      <i className="size-1.5 flex-none rounded-full" style={{ backgroundColor: first?.color || '#888' }} />
      <span className="truncate">
        {name}
        {others}
      </span>
    </HoverTooltip>
  );
}

interface WhenToGoOnProps extends Pick<PoolCardActions, 'onSnooze' | 'onPlan' | 'onSnoozeUntil'> {
  readonly id: Task['id'];
  readonly title: string;
}

function WhenToGoOn({ id, title, onSnooze, onPlan, onSnoozeUntil }: WhenToGoOnProps) {
  if (onSnooze)
    return <IconButton Icon={Undo2} label="Move back to the pool" subject={title} onClick={() => onSnooze(id)} />;
  if (!onPlan || !onSnoozeUntil) return null;
  return (
    <PlanSnoozeMenu subject={title} onPlan={(day) => onPlan(id, day)} onSnoozeUntil={(day) => onSnoozeUntil(id, day)} />
  );
}

interface CommitmentButtonsProps extends Pick<PoolCardActions, 'onDone' | 'onProgress' | 'onPromote' | 'onDelete'> {
  readonly item: PlannedCommitment;
}

/** Only who has made a promise can say what became of it. */
function CommitmentButtons({ item, onProgress, onDone, onPromote, onDelete }: CommitmentButtonsProps) {
  const me = useSelect('userData', (userData) => userData?.companyUser.id);
  const { made_by, task_id, title: subject } = item;
  if (made_by && !sameId(made_by, me)) return null;
  const id = commitmentIdOf(item.id)!;
  return (
    <>
      {onProgress && (
        <IconButton
          Icon={RedoDot}
          label="Made progress"
          tip="Made progress — carry forward"
          subject={subject}
          onClick={() => onProgress(id)}
        />
      )}
      {onDone && <IconButton Icon={Check} label="Mark commitment done" subject={subject} onClick={() => onDone(id)} />}
      {onPromote && !task_id && (
        <IconButton Icon={ListPlus} label="Make this a task" subject={subject} onClick={() => onPromote(id)} />
      )}
      {onDelete && <IconButton Icon={Trash} label="Delete commitment" subject={subject} onClick={() => onDelete(id)} />}
    </>
  );
}
