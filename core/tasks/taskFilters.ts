import type { TaskSortKey } from './taskSorts.ts';

/** Which tasks of a list are asked for, and in which order, as the page's address says it. An empty text lets all pass. */
export interface TaskFilters {
  readonly search: string;
  /** An address may name another one, which leaves the order to the server. */
  readonly sort: TaskSortKey | (string & {});
  /** A tag's id, or "all". */
  readonly tag: string;
  /** A company user's id. */
  readonly user: string;
  readonly status: string;
}

export const NO_FILTERS: TaskFilters = { search: '', sort: 'sort-priority', tag: 'all', user: '', status: '' };

const KEYS = Object.keys(NO_FILTERS) as (keyof TaskFilters)[];

export const readFilters = (query: URLSearchParams): TaskFilters =>
  Object.fromEntries(KEYS.map((key) => [key, query.get(key) || NO_FILTERS[key]])) as unknown as TaskFilters;

/** The order is always named; a filter only when it is on. */
export function writeFilters(query: URLSearchParams, filters: TaskFilters): void {
  for (const key of KEYS) {
    if (key === 'sort' || filters[key] !== NO_FILTERS[key]) query.set(key, filters[key]);
    else query.delete(key);
  }
}
