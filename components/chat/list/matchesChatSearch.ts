import { foldText } from '#core/lib/foldText.ts';
import { sameId } from '#core/lib/sameId.ts';
import { extractProjectFromText } from '#core/lib/titles.ts';
import type { ChatEntry } from '#core/records/chatEntry.ts';
import type { Project } from '#core/records/project.ts';

type SearchedProject = Pick<Project, 'id' | 'name' | 'acronym' | 'client_name'>;

/** A search text, taken apart once for all the chats that it is compared with. */
export interface ChatQuery {
  /** Only chats of these projects match; none: of any, and of none. */
  readonly projectIds: ReadonlySet<string> | undefined;
  /** What must stand in a name, as `foldText` gives it. */
  readonly needle: string;
  readonly projects: ReadonlyMap<string, SearchedProject>;
}

/** Reads ":WEB logo" and "web logo" as "logo" in the project WEB. An empty text is no search. */
export function readChatQuery(text: string, projects: readonly SearchedProject[]): ChatQuery | undefined {
  const typed = text.trim();
  if (!typed) return undefined;
  const byId = new Map(projects.map((project) => [project.id, project]));
  const { project, cleanedText } = extractProjectFromText(text, projects);
  if (project) return { projectIds: new Set([project.id]), needle: foldText(cleanedText.trim()), projects: byId };

  const words = typed.split(/\s+/).map(foldText);
  const isAcronym = (word: string) => projects.some(({ acronym }) => acronym && foldText(acronym) === word);
  const code = words.find(isAcronym);
  if (code === undefined) return { projectIds: undefined, needle: foldText(typed), projects: byId };
  // Two projects may share an acronym.
  const named = projects.filter(({ acronym }) => acronym && foldText(acronym) === code);
  return {
    projectIds: new Set(named.map(({ id }) => id)),
    needle: words.filter((word) => word !== code).join(' '),
    projects: byId,
  };
}

/** Whether a chat is of the project that the search names, and the rest stands in one of its names. */
export function matchesChatSearch(chat: ChatEntry, query: ChatQuery | undefined): boolean {
  if (!query) return true;
  const { projectIds, needle, projects } = query;
  if (projectIds && ![...projectIds].some((id) => sameId(id, chat.project_id))) return false;
  if (needle === '') return true;
  const project = projects.get(chat.project_id ?? '');
  return [
    chat.title,
    chat.project_name,
    project?.name,
    ...(projectIds ? [] : [chat.acronym, project?.acronym]),
    chat.client_name,
    project?.client_name,
    chat.display_name,
    chat.invoice_number,
    ...(chat.participants ?? []).map(({ name }) => name),
  ].some((name) => name && foldText(name).includes(needle));
}
