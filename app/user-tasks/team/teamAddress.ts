import { FOLD_KEYS } from '#components/tasks/browse/useFoldedSections.ts';
import { daysUntil } from '#core/lib/time.ts';
import type { CompanyUser } from '#core/records/person.ts';
import type { Task } from '#core/records/task.ts';
import type { TaskTab } from '#core/services/taskLists.ts';
import { type AddressKey, type AddressValues, listKey, textKey } from '#ui/browse/addressKeys.ts';

/** Which of the team's tasks are in view, as the address names them. */
export const TEAM_TABS = {
  All: 'manage',
  New: 'new',
  Today: 'today_tasks',
  Due: 'past_due',
} as const satisfies Record<string, TaskTab>;

export type TeamTab = keyof typeof TEAM_TABS;

/** Whether a tab shows a new task, which is on nobody's day yet. */
export function isInTab({ priority, due_date }: Pick<Task, 'priority' | 'due_date'>, tab: TeamTab): boolean {
  const days = daysUntil(due_date);
  return { All: true, New: priority === 'new', Today: false, Due: days !== undefined && days < 0 }[tab];
}

const tabKey: AddressKey<TeamTab> = {
  read: ([name]) => (name && Object.hasOwn(TEAM_TABS, name) ? (name as TeamTab) : 'All'),
  write: (tab) => (tab === 'All' ? [] : [tab]),
};

const peopleKey: AddressKey<readonly CompanyUser['id'][]> = {
  read: (given) => given.map(Number).filter((id) => id > 0),
  write: (ids) => ids.map(String),
};

/** Older addresses could show the tasks of clients' guests, too. */
const formerKey: AddressKey<undefined> = { read: () => undefined, write: () => [] };

export const TEAM_KEYS = {
  tab: tabKey,
  search: textKey(),
  sort: textKey('sort-priority'),
  status: textKey(),
  project_ids: listKey,
  user_ids: peopleKey,
  client_status: textKey('active'),
  hide_guest: formerKey,
  ...FOLD_KEYS,
};

export type TeamAddress = AddressValues<typeof TEAM_KEYS>;
