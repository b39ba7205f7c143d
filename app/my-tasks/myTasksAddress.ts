import { FOLD_KEYS } from '#components/tasks/browse/useFoldedSections.ts';
import { type AddressKey, type AddressValues, listKey, textKey } from '#ui/browse/addressKeys.ts';

/** The planner's week, its hours and today alone; all tasks; the feed, and what of it is for today. */
const VIEWS = ['board', 'planner', 'todayfocus', 'all', 'feed', 'today'] as const;

type MyTasksView = (typeof VIEWS)[number];

const viewKey: AddressKey<MyTasksView> = {
  read: ([name]) => VIEWS.find((view) => view === name) ?? 'board',
  write: (view) => [view],
};

export const MY_TASKS_KEYS = {
  view: viewKey,
  sort: textKey('sort-activity'),
  search: textKey(),
  status: textKey(),
  project_ids: listKey,
  client_status: textKey('active'),
  ...FOLD_KEYS,
};

export type MyTasksAddress = AddressValues<typeof MY_TASKS_KEYS>;
