import type { Project } from '#core/records/project.ts';
import type { InvoiceableFilter } from '#core/services/timerLists.ts';

interface Entry {
  readonly project_id: Project['id'];
  /** "YYYY-MM-DD". */
  readonly date: string;
}

type Projects = readonly Pick<Project, 'id' | 'client_id'>[];

/** Whether a list that was asked for by this filter lacks an entry that bills an amount, which nobody has worked. */
function isHidden({ project_id, date }: Entry, filter: InvoiceableFilter, projects: Projects): boolean {
  const client = projects.find(({ id }) => id === project_id)?.client_id;
  return (
    date < (filter.start ?? '') ||
    date > (filter.end ?? '9999') ||
    isLeftOut(project_id, filter.project, filter.not_project) ||
    isLeftOut(client, filter.client, filter.not_client) ||
    isLeftOut(undefined, filter.user, filter.not_user)
  );
}

/** No choice lets all in; "0" stands for all. */
function isLeftOut(id: unknown, chosen: readonly unknown[] = [], isNot = false): boolean {
  return chosen.length > 0 && (chosen.includes('0') || chosen.includes(id)) === isNot;
}

/** What to say of added entries besides, where the list doesn't show them all. */
export function hiddenText(
  entries: readonly Entry[],
  filter: InvoiceableFilter | undefined,
  projects: Projects,
): string {
  const hidden = entries.filter((entry) => filter && isHidden(entry, filter, projects)).length;
  if (hidden === 0) return '';
  return hidden < entries.length ? ` The list's filter hides ${hidden} of them.` : " Hidden by the list's filter.";
}
