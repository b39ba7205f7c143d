import type { SortDirection } from '#core/records/sortDirection.ts';
import type { HeadSorting } from './headSorting.ts';

/** After a click on a head: the same one turns the order round, another one begins upwards. */
export const nextDirection = (clicked: string, { key, direction }: Omit<HeadSorting, 'onSort'>): SortDirection =>
  clicked === key && direction === 'asc' ? 'desc' : 'asc';
