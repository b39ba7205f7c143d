import { readTitle } from '#components/tasks/title/titleMarkup.ts';
import { extractProjectFromText } from '#core/lib/titles.ts';
import type { Client } from '#core/records/client.ts';
import type { Project } from '#core/records/project.ts';
import type { TaskPriority } from '#core/records/task.ts';
import { toText } from '#ui/mentions/mentionText.ts';

/** What somebody looks for. */
export interface SearchFilters {
  /** As the field holds it, with the markup of what was picked in it. */
  readonly text: string;
  /** A company user id. */
  readonly person?: number;
  readonly project?: Project;
  readonly client?: Client;
  readonly priority?: TaskPriority;
  readonly sort: 'activity' | 'priority';
}

/** The filters as parameters of the request. */
export interface TaskQuery {
  readonly userId: number;
  readonly acronym: string;
  readonly title: string;
  readonly priority: TaskPriority | '';
  readonly clientCompanyId: number | '';
  readonly sort: SearchFilters['sort'];
}

const ANYBODY = -1;

export function toTaskQuery(filters: SearchFilters, projects: readonly Project[]): TaskQuery {
  const { person, project, client, priority, sort } = filters;
  const typed = extractProjectFromText(toText(readTitle(filters.text)), projects);
  return {
    userId: person ?? ANYBODY,
    acronym: (project ?? typed.project)?.acronym ?? '',
    title: typed.cleanedText.trim(),
    priority: priority ?? '',
    clientCompanyId: client?.client_company_id ?? '',
    sort,
  };
}
