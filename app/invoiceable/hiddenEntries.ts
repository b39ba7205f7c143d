import type { Id } from '#core/lib/sameId.ts';
import type { Project } from '#core/records/project.ts';
import type { InvoiceableFilter } from '#core/services/timerLists.ts';

export interface Entry {
  readonly project_id: Project['id'] | null;
  /** Where it has no project. */
  readonly client_id?: Project['client_id'] | undefined;
  /** "YYYY-MM-DD". */
  readonly date: string;
  /** None for what bills an amount, which nobody has worked. */
  readonly company_user_id?: number;
}

export type ClientOf = Pick<Project, 'id' | 'client_id'>;

/** Whether a list that was asked for by this filter covers other days. */
export const isOutside = ({ date }: Entry, { start = '', end = '9999' }: InvoiceableFilter): boolean =>
  date < start || date > end;

/** Whether it is of other clients, projects or people. */
export function isOfOthers(entry: Entry, filter: InvoiceableFilter, projects: readonly ClientOf[]): boolean {
  const client = projects.find(({ id }) => id === entry.project_id)?.client_id ?? entry.client_id;
  return (
    isLeftOut(entry.project_id, filter.project, filter.not_project) ||
    isLeftOut(client, filter.client, filter.not_client) ||
    isLeftOut(entry.company_user_id, filter.user, filter.not_user)
  );
}

/** No choice lets all in; "0" stands for all. */
function isLeftOut(id: Id | null | undefined, chosen: readonly Id[] = [], isNot = false): boolean {
  const isChosen = chosen.some((one) => one === '0' || String(one) === String(id));
  return chosen.length > 0 && isChosen === isNot;
}
