import '../planner.css';
import type { ComponentProps, ReactNode } from 'react';
import { useProject } from '#components/projects/useProject.ts';
import { listedTitle } from '#core/lib/listedTitle.ts';
import { PRIORITY_MARK_CLASSES, TASK_PRIORITIES } from '#core/lib/priorities.ts';
import type { PlanItem, PlannedCommitment, PlannedTask } from '#core/planning/resolvePlanItem.ts';
import type { StatusRow } from '#core/records/task.ts';
import { useSelect } from '#core/store/useAppContext.ts';
import { HoverTooltip } from '#ui/overlay/HoverTooltip.tsx';
import { shortDate } from '../dates.ts';
import { PlannerProjectChip } from './PlannerProjectChip.tsx';
import { statusTint } from './statusTint.ts';

type DatedItem = PlannedTask | PlannedCommitment;

interface ItemCardProps extends Omit<ComponentProps<'div'>, 'onClick' | 'style' | 'children'> {
  readonly item: PlanItem;
  /** None where the person can't go there. */
  readonly onOpen: ((item: PlanItem) => void) | undefined;
  /** All on one line, for wide columns. */
  readonly isLine?: boolean;
  /** Stands before the line. */
  readonly start?: ReactNode;
  /** Stands behind the title of a line. */
  readonly end?: ReactNode;
  /** Small texts and chips: when it is due, who else has planned it. */
  readonly facts?: ReactNode;
  /** Buttons that cover the facts while the card is used. */
  readonly actions?: ReactNode;
}

/** A task, commitment or lead as a card of the planner. */
export function ItemCard({
  item,
  onOpen,
  isLine = false,
  start,
  end,
  facts,
  actions,
  className = '',
  ...card
}: ItemCardProps) {
  const status = item.kind === 'task' ? item.status : undefined;
  const row = useSelect('statusLists', (rows) => rows.find(({ value }) => value === status));
  return (
    <div
      role="presentation" // by keyboard, its title opens it
      {...card}
      className={`plan-card ${isLine ? 'is-line' : ''} ${className}`}
      style={statusTint(row)}
      onClick={onOpen && (() => onOpen(item))}
    >
      {start && <OwnClicks>{start}</OwnClicks>}
      <div className="plan-card-top">
        <ItemMark item={item} />
        {!isLine && facts}
      </div>
      <HoverTooltip text={item.kind !== 'lead' && <ItemTip item={item} status={row} />} className="plan-card-name">
        {onOpen ? <button type="button">{listedTitle(item.title)}</button> : <span>{listedTitle(item.title)}</span>}
      </HoverTooltip>
      {end && <OwnClicks>{end}</OwnClicks>}
      {isLine && facts}
      {actions && <OwnClicks className="plan-card-actions">{actions}</OwnClicks>}
    </div>
  );
}

/** What is pressed here doesn't open the card. */
export function OwnClicks({
  className = 'contents',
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

function ItemMark({ item }: { readonly item: PlanItem }) {
  const projectId = item.kind === 'task' ? item.project_id : undefined;
  const project = useProject(projectId);
  if (item.kind === 'lead') return <span>Lead</span>;
  if (item.kind === 'commitment') {
    return (
      <HoverTooltip text="Commitment" className="plan-card-emoji">
        <span role="img" aria-label="Commitment">
          🤝
        </span>
      </HoverTooltip>
    );
  }
  const { label, value } = priorityOf(item.priority);
  return (
    <>
      <i role="img" aria-label={label} className={`${PRIORITY_MARK_CLASSES[value]} mr-0.5 ml-px size-2`} />
      <PlannerProjectChip project={project} />
    </>
  );
}

const priorityOf = (priority: string) =>
  TASK_PRIORITIES.find(({ value }) => value === priority) ?? TASK_PRIORITIES.find(({ value }) => value === 'regular')!;

function ItemTip({ item, status }: { readonly item: DatedItem; readonly status: StatusRow | undefined }) {
  const kind =
    item.kind === 'task' ? TASK_PRIORITIES.find(({ value }) => value === item.priority)?.label : 'Commitment';
  const due = item.due && `Due ${shortDate(item.due)}`;
  return (
    <>
      <b>{listedTitle(item.title)}</b>
      <span className="block">{[status?.title, kind, due].filter(Boolean).join(' · ')}</span>
    </>
  );
}
