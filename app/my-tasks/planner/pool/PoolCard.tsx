import { Undo2 } from 'lucide-react';
import { memo } from 'react';
import { dragTask } from '#components/tasks/row/dragTask.ts';
import { useIsOwnCommitment } from '#core/commitments/useIsOwnCommitment.ts';
import { readDay } from '#core/lib/time.ts';
import { useMayOpen } from '#core/navigation/useMayOpen.ts';
import type { PlanItem } from '#core/planning/resolvePlanItem.ts';
import type { PlannedByOther } from '#core/records/planning.ts';
import type { Task } from '#core/records/task.ts';
import { useSelect } from '#core/store/useAppContext.ts';
import { IconButton } from '#ui/forms/IconButton.tsx';
import { useToday } from '#ui/hooks/useToday.ts';
import { HoverTooltip } from '#ui/overlay/HoverTooltip.tsx';
import { CommitmentButtons } from '../card/CommitmentButtons.tsx';
import { DueMark } from '../card/DueMark.tsx';
import { ItemCard, OwnClicks } from '../card/ItemCard.tsx';
import { MoveMenu } from '../card/MoveMenu.tsx';
import { usePlannerActions } from '../state/PlannerState.ts';
import { PlanSnoozeMenu } from './PlanSnoozeMenu.tsx';

/** What can be done on the card of a task: say when to go on with it, or take back the day that has passed. */
type TaskControl = 'plan' | 'back to pool' | 'none';

interface PoolCardProps {
  readonly item: PlanItem;
  readonly taskControl?: TaskControl;
  /** Whether a commitment can be made a task, or deleted. */
  readonly isWhole?: boolean;
  /** On one line where there is room. */
  readonly isLine?: boolean;
  /** It is about to leave its list. */
  readonly isFading?: boolean;
}

const ALL_BUTTONS = ['progress', 'done', 'promote', 'delete'] as const;

/** What can be put on a day, by dragging or by its menu. */
export const PoolCard = memo(function PoolCard({
  item,
  taskControl = 'plan',
  isWhole = true,
  isLine,
  isFading = false,
}: PoolCardProps) {
  const { id, title } = item;
  const today = useToday();
  const { open } = usePlannerActions();
  const mayOpenLeads = useMayOpen('/crm');
  const scheduledBy = useSelect('planner', (planner) => planner?.others[id]);
  const isMadeByMe = useIsOwnCommitment();
  const slips = useSelect('slipCounts', (counts) => counts[id] ?? 0);
  if (item.kind === 'lead') {
    const who = item.who && <span className="plan-card-due">{item.who}</span>;
    return <ItemCard item={item} isLine={isLine} onOpen={mayOpenLeads ? open : undefined} facts={who} />;
  }
  const isTask = item.kind === 'task';
  const isOwn = !isTask && isMadeByMe({ made_by_company_user_id: item.made_by });
  const moveMenu = isWhole && <MoveMenu id={id} subject={title} />;
  return (
    <ItemCard
      {...dragTask(id, { effect: 'copyMove' })}
      className={isFading ? 'is-fading' : ''}
      item={item}
      isLine={isLine}
      onOpen={open}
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
          <DueMark due={item.due} isLate={item.due !== null && item.due <= today} />
          {isTask && (
            <OwnClicks className="plan-card-menu">
              {moveMenu}
              <WhenToGoOn id={id} title={title} control={taskControl} />
            </OwnClicks>
          )}
        </>
      }
      actions={
        !isTask && (
          <>
            {moveMenu}
            {isOwn && <CommitmentButtons item={item} shown={isWhole ? ALL_BUTTONS : ['progress', 'done']} />}
          </>
        )
      }
    />
  );
});

const SOMEONE = 'Someone';

/** Who else means to work on it. */
function ScheduledBy({ people }: { readonly people: readonly PlannedByOther[] }) {
  const [first] = people;
  const name = first?.user.trim().split(/\s+/)[0] || SOMEONE;
  const others = people.length > 1 ? ` +${people.length - 1}` : '';
  return (
    <HoverTooltip
      text={people
        .map(({ user, date }) => `${user || SOMEONE} · ${readDay(date)?.format('ddd, MMM D') ?? date}`)
        .join('\n')}
      className="inline-flex max-w-35 min-w-0 items-center gap-1 text-11 text-ink-3"
    >
      <i className="size-1.5 flex-none rounded-full" style={{ backgroundColor: first?.color || '#888' }} />
      <span className="truncate">
        {name}
        {others}
      </span>
    </HoverTooltip>
  );
}

interface WhenToGoOnProps {
  readonly id: Task['id'];
  readonly title: string;
  readonly control: TaskControl;
}

function WhenToGoOn({ id, title, control }: WhenToGoOnProps) {
  const { backToPool, planFor, snoozeUntil } = usePlannerActions();
  if (control === 'none') return null;
  if (control === 'back to pool') {
    return (
      <IconButton Icon={Undo2} label="Move back to the pool" subject={title} onClick={() => void backToPool(id)} />
    );
  }
  return (
    <PlanSnoozeMenu
      subject={title}
      onPlan={(day) => void planFor(id, day)}
      onSnoozeUntil={(day) => void snoozeUntil(id, day)}
    />
  );
}
