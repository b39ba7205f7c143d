/*
 * Holds the notification settings as plain data: the personal preferences, the groups they are
 * shown in and the switches of a single project. A preference joins its group through `category`,
 * which matches the `key` of a group. A project's switch names the project's field in `key` and
 * points through `globalKey` to the preference that it overrides. The lists are declared `as const
 * satisfies`, so the compiler checks the shape of their entries and still knows their literal
 * keys. It does not compare the lists with each other, so a change to one has to be carried over
 * to the others by hand.
 */
import type { NotificationKey } from '../records/settings.ts';

/**
 * The shape of one personal preference. The list below is checked against it with `satisfies`
 * instead of being annotated with it, as an annotation would widen the literal keys to the whole
 * union.
 */
export interface NotificationPreference {
  /**
   * A key outside the union does not compile, but a member of the union that has no entry in the
   * list raises no error.
   */
  readonly key: NotificationKey;
  readonly label: string;
  readonly description: string;
  /**
   * Has to match a `key` in the list of groups. A new group needs its name here and an entry
   * there; the compiler notices a group that is unknown here, not one that lacks its entry.
   */
  readonly category: 'chat' | 'tasks';
  /** A project may have a setting of its own. */
  readonly projectOverridable: boolean;
}

/** What a person may be told of, in the order of the settings page. */
export const NOTIFICATION_PREFERENCES = [
  {
    key: 'taskCommented',
    label: 'Task chat',
    description: "When someone comments on a task you're assigned to",
    category: 'chat',
    projectOverridable: true,
  },
  {
    key: 'projectCommented',
    label: 'Project chat',
    description: "When someone posts in a project chat you're a member of",
    category: 'chat',
    projectOverridable: true,
  },
  {
    key: 'invoiceCommented',
    label: 'Invoice chat',
    description: 'When someone comments on an invoice',
    category: 'chat',
    projectOverridable: false,
  },
  {
    key: 'mentioned',
    label: '@Mentions',
    description: 'When someone mentions you in a message',
    category: 'chat',
    projectOverridable: false,
  },
  {
    key: 'directMessages',
    label: 'Direct messages',
    description: 'When someone sends you a direct message',
    category: 'chat',
    projectOverridable: false,
  },
  {
    key: 'taskAssigned',
    label: 'Task assigned',
    description: "When you're assigned to a new task",
    category: 'tasks',
    projectOverridable: true,
  },
  {
    key: 'taskUnassigned',
    label: 'Task unassigned',
    description: "When you're removed from a task",
    category: 'tasks',
    projectOverridable: true,
  },
  {
    key: 'taskCompleted',
    label: 'Task completed',
    description: 'When a task you own is completed',
    category: 'tasks',
    projectOverridable: true,
  },
  {
    key: 'taskStatusChanged',
    label: 'Assigned task status changed',
    description: "When status changes on tasks you're assigned to",
    category: 'tasks',
    projectOverridable: true,
  },
  {
    key: 'anyTaskStatusChanged',
    label: 'Any task status changed',
    description: "When any task's status changes in a project",
    category: 'tasks',
    projectOverridable: true,
  },
  {
    key: 'dueDateChanged',
    label: 'Due date changed',
    description: 'When due dates are added or changed',
    category: 'tasks',
    projectOverridable: true,
  },
  {
    key: 'taskAdded',
    label: 'Task added to project',
    description: 'When a new task is added to a project',
    category: 'tasks',
    projectOverridable: true,
  },
  {
    key: 'taskTurnedIn',
    label: 'Task turned in',
    description: 'When a task is turned in',
    category: 'tasks',
    projectOverridable: true,
  },
  {
    key: 'taskClosed',
    label: 'Task closed',
    description: 'When a task is closed',
    category: 'tasks',
    projectOverridable: true,
  },
  {
    key: 'taskDeleted',
    label: 'Task deleted',
    description: 'When a task is deleted',
    category: 'tasks',
    projectOverridable: true,
  },
] as const satisfies readonly NotificationPreference[];

/** The groups of the settings page. */
export const NOTIFICATION_CATEGORIES = [
  { key: 'chat', label: 'Chat Messages' },
  { key: 'tasks', label: 'Task Updates' },
] as const satisfies readonly { readonly key: NotificationPreference['category']; readonly label: string }[];

/**
 * Ties a field of the project to a personal preference. The pair is written out because neither
 * name can be derived from the other: `notify_due_date` belongs to `dueDateChanged`, and
 * `notify_new_message_added_to_assigned_task` to `taskCommented`. The type of `key` demands just
 * the prefix, so a misspelt remainder still compiles here.
 */
interface ProjectNotificationSetting {
  readonly label: string;
  /** Field of the project. */
  readonly key: `notify_${string}`;
  /** The personal preference that it overrides. */
  readonly globalKey: NotificationKey;
}

/** The switches of one project. */
export const PROJECT_NOTIFICATION_SETTINGS = [
  { label: 'When a task is added to this project', key: 'notify_task_added', globalKey: 'taskAdded' },
  { label: 'When a task is completed', key: 'notify_task_completed', globalKey: 'taskCompleted' },
  { label: 'When a task is turned in', key: 'notify_task_turned_in', globalKey: 'taskTurnedIn' },
  { label: 'When a task is closed', key: 'notify_task_closed', globalKey: 'taskClosed' },
  { label: 'When a task is deleted', key: 'notify_task_deleted', globalKey: 'taskDeleted' },
  { label: 'When a due date is added, changed or removed', key: 'notify_due_date', globalKey: 'dueDateChanged' },
  { label: 'When I am assigned to a task', key: 'notify_assigned_to_task', globalKey: 'taskAssigned' },
  {
    label: "When status is changed on a task I'm assigned to",
    key: 'notify_assigned_task_status_changed',
    globalKey: 'taskStatusChanged',
  },
  {
    label: 'When status is changed on any task',
    key: 'notify_any_task_status_changed',
    globalKey: 'anyTaskStatusChanged',
  },
  { label: 'When I am removed from a task', key: 'notify_unassigned_from_task', globalKey: 'taskUnassigned' },
  {
    label: 'When new message added to my tasks',
    key: 'notify_new_message_added_to_assigned_task',
    globalKey: 'taskCommented',
  },
] as const satisfies readonly ProjectNotificationSetting[];

/**
 * The union of the field names in the list, which grows with each switch added there. It depends
 * on `as const`: with a plain annotation it would be any text that begins with `notify_`.
 */
export type ProjectNotificationKey = (typeof PROJECT_NOTIFICATION_SETTINGS)[number]['key'];
