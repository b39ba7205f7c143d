import type { StatusRow } from '#core/records/task.ts';

/** The phases of a task's life. A status of none has an empty text in forms. */
export const STATUS_BUCKETS = [
  ['', 'Uncategorized'],
  ['planning', 'Planning'],
  ['doing', 'Active'],
  ['review', 'Review'],
  ['done', 'Done'],
] as const;

/** A status as its form holds it. A choice that was not made is an empty text. */
export interface StatusForm {
  readonly title: string;
  readonly bucket: string;
  /** The state within which it is a stage. */
  readonly parent: string;
  readonly nextAction: string;
  readonly responsibility: string;
  readonly confirmTrigger: string;
  readonly color: string;
  readonly visible: boolean;
}

export function toStatusForm(status: Partial<StatusRow> = {}): StatusForm {
  return {
    title: status.title ?? '',
    bucket: status.bucket ?? '',
    parent: status.parent_value ?? '',
    nextAction: status.next_action ?? '',
    responsibility: status.responsibility ?? '',
    confirmTrigger: status.confirm_trigger ?? 'manual',
    color: status.color ?? '#000000',
    visible: status.visible ?? true,
  };
}

/** Every stage says what comes next, and whose move that is. */
export function isComplete({ title, parent, nextAction, responsibility }: StatusForm): boolean {
  return title.trim() !== '' && (!parent || (nextAction.trim() !== '' && responsibility !== ''));
}

/** By which tasks name a status that has this title. */
export const toStatusValue = (title: string) => title.trim().toLowerCase().replace(/\s+/g, '-');

/** The status that a form describes. What was typed for a stage is no part of a status that is none. */
export function toStatus(form: StatusForm): Omit<StatusRow, 'order'> {
  const { title, bucket, parent, nextAction, responsibility, confirmTrigger, color, visible } = form;
  return {
    title,
    value: toStatusValue(title),
    color,
    visible,
    bucket: (bucket || null) as StatusRow['bucket'],
    parent_value: (parent || null) as StatusRow['parent_value'],
    next_action: parent ? nextAction.trim() : null,
    responsibility: (parent ? responsibility : null) as StatusRow['responsibility'],
    confirm_trigger: (parent === 'done' ? confirmTrigger : null) as StatusRow['confirm_trigger'],
  };
}
