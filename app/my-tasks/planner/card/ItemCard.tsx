import type { ComponentProps, CSSProperties, ReactNode } from 'react';
import { useProject } from '#components/projects/useProject.ts';
import { lightenColor } from '#core/lib/colors.ts';
import { PRIORITY_MARK_CLASSES, TASK_PRIORITIES } from '#core/lib/priorities.ts';
import { readDay } from '#core/lib/time.ts';
import type { PlannedCommitment, PlannedTask } from '#core/planning/resolvePlanItem.ts';
import type { StatusRow } from '#core/records/task.ts';
import { useSelect } from '#core/store/useAppContext.ts';
import { HoverTooltip } from '#ui/overlay/HoverTooltip.tsx';
import { PlannerProjectChip } from './PlannerProjectChip.tsx';

interface ItemCardProps extends Pick<ComponentProps<'div'>, 'draggable' | 'onDragStart' | 'onDragEnd'> {
  /** Names it to the day that it lies on. */
  readonly 'data-entry'?: string;
  readonly item: PlannedTask | PlannedCommitment;
  readonly onOpen?: ((item: PlannedTask | PlannedCommitment) => void) | undefined;
  /** Before all else. */
  readonly start?: ReactNode;
  /** Chips beside the project. */
  readonly marks?: ReactNode;
  /** At the right: when it is due. */
  readonly facts?: ReactNode;
  /** After that, also while the card isn't used. */
  readonly end?: ReactNode;
  /** In a line, behind the title. */
  readonly aside?: ReactNode;
  /** Buttons that cover the facts while the card is used. */
  readonly actions?: ReactNode;
  readonly className?: string;
}

/** The card of a task or commitment in the planner: what it is and of which project, then its whole title. */
export function ItemCard({
  item,
  onOpen,
  start,
  marks,
  facts,
  end,
  aside,
  actions,
  className = '',
  ...drag
}: ItemCardProps) {
  const project = useProject(item.project_id);
  const status = useSelect('statusLists', (rows) =>
    item.kind === 'task' ? rows.find(({ value }) => value === item.status) : undefined,
  );
  return (
    <div
      {...drag}
      role="presentation"
      className={`plan-card ${className}`}
      style={tintOfStatus(status)}
      onClick={() => onOpen?.(item)}
    >
      {start && <OwnClicks>{start}</OwnClicks>}
      <span className="plan-card-marks">
        {item.kind === 'task' ? (
          <>
            <PriorityDot priority={item.priority} />
            <PlannerProjectChip project={project} />
          </>
        ) : (
          <HoverTooltip text="Commitment" className="plan-card-emoji">
            <span role="img" aria-label="Commitment">
              🤝
            </span>
          </HoverTooltip>
        )}
        {marks}
      </span>
      <span className="plan-card-facts">{facts}</span>
      {end && <OwnClicks>{end}</OwnClicks>}
      <HoverTooltip text={<CardTooltip item={item} status={status} />} className="plan-card-title">
        <button type="button" data-task-title="">
          {item.title}
        </button>
      </HoverTooltip>
      {aside && <OwnClicks>{aside}</OwnClicks>}
      {actions && <OwnClicks className="plan-card-actions">{actions}</OwnClicks>}
    </div>
  );
}

/** What is pressed in here doesn't open the card. */
function OwnClicks({
  className = 'inline-flex flex-none items-center',
  children,
}: {
  readonly className?: string;
  readonly children: ReactNode;
}) {
  return (
    <span role="presentation" className={className} onClick={(event) => event.stopPropagation()}>
      {children}
    </span>
  );
}

function PriorityDot({ priority }: Pick<PlannedTask, 'priority'>) {
  const { value, label } = priorityRowOf(priority);
  return <span role="img" aria-label={label} className={`${PRIORITY_MARK_CLASSES[value]} plan-card-dot`} />;
}

const REGULAR = TASK_PRIORITIES.find(({ value }) => value === 'regular')!;
const priorityRowOf = (priority: PlannedTask['priority']) =>
  TASK_PRIORITIES.find(({ value }) => value === priority) ?? REGULAR;

interface CardTooltipProps {
  readonly item: PlannedTask | PlannedCommitment;
  readonly status: StatusRow | undefined;
}

function CardTooltip({ item, status }: CardTooltipProps) {
  const facts = [
    status?.title,
    item.kind === 'task' ? TASK_PRIORITIES.find(({ value }) => value === item.priority)?.label : 'Commitment',
    item.due && `Due ${readDay(item.due)!.format('MMM D')}`,
  ];
  return (
    <>
      <b className="block font-semibold">{item.title}</b>
      {facts.filter(Boolean).join(' · ')}
    </>
  );
}

const BUCKET_COLORS = { planning: '#facc15', doing: '#22c55e', review: '#3b82f6', done: '#a855f7' } as const;

function tintOfStatus(status: StatusRow | undefined): CSSProperties | undefined {
  if (!status) return undefined;
  const color = status.bucket ? BUCKET_COLORS[status.bucket] : lightenColor(status.color, 0);
  return { '--card-tint': `${color}1f`, '--card-edge': `${color}55` } as CSSProperties;
}
