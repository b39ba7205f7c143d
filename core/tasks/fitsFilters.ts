import { ACTIVE_CLIENT_STATUSES } from '../lib/clientStatuses.ts';
import { foldText } from '../lib/foldText.ts';
import { type Id, sameId } from '../lib/sameId.ts';
import type { ClientStatus } from '../records/client.ts';
import type { Task } from '../records/task.ts';

/** What a list is narrowed to. Whatever is empty or left out lets all pass. */
interface Filters {
  readonly search?: string;
  /** Or "all". */
  readonly status?: string;
  /** A tag's id, or "all". */
  readonly tag?: string;
  /** Company user ids, of whom one has to be on the task. */
  readonly people?: readonly Id[];
  readonly projectIds?: readonly string[];
  /** "active" stands for all clients for whom work goes on, new ones among them. */
  readonly clientStatus?: string;
}

/** What of a task stands in other records. */
export interface TaskAround {
  /** Company user ids of those who are on it. */
  readonly people: readonly number[];
  /** That of its project's client. */
  readonly clientStatus?: ClientStatus | undefined;
}

/** Whether a task fits the filters of a list, as far as that can be told here. */
export function fitsFilters(
  task: Pick<Task, 'title' | 'status' | 'tags' | 'project_id'>,
  around: TaskAround,
  { search = '', status = '', tag = 'all', people = [], projectIds = [], clientStatus = '' }: Filters,
): boolean {
  return (
    foldText(task.title).includes(foldText(search)) &&
    (!status || status === 'all' || task.status === status) &&
    (tag === 'all' || task.tags.some(({ id }) => sameId(id, tag))) &&
    (people.length === 0 || people.some((id) => around.people.some((one) => sameId(one, id)))) &&
    (projectIds.length === 0 || projectIds.some((id) => sameId(id, task.project_id))) &&
    (!clientStatus || isOfStatus(around.clientStatus ?? 'active', clientStatus))
  );
}

const isOfStatus = (status: ClientStatus, wanted: string) =>
  wanted === 'active' ? ACTIVE_CLIENT_STATUSES.has(status) : status === wanted;
