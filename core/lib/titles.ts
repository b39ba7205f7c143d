import type { Project } from '../records/project.ts';
import { now, readDay } from './time.ts';

const WEEKDAYS = ['sunday', 'monday', 'tuesday', 'wednesday', 'thursday', 'friday', 'saturday'];
const WORDS = ['today', 'tod', 'tomorrow', 'tom', ...WEEKDAYS.flatMap((day) => [day, day.slice(0, 3)])];
const DATE_TOKEN = new RegExp(`(?<=\\s)!(?:(${WORDS.join('|')})|(\\d{1,2})/(\\d{1,2})(?:/(\\d{2,4}))?)`);

/**
 * Takes a due date such as " !tomorrow", " !fri" or " !12/25" out of a typed title. Its days are those of this machine, by
 * which lists say what is due.
 */
export function extractDate(title: string): { readonly date: string | undefined; readonly newTitle: string } {
  const token = DATE_TOKEN.exec(title);
  const date = token && readDateToken(token);
  if (!date) return { date: undefined, newTitle: title };
  const rest = title.slice(0, token.index) + title.slice(token.index + token[0].length);
  return { date, newTitle: rest.trim() };
}

function readDateToken([, word, month, day, year]: RegExpExecArray): string | undefined {
  const today = now();
  if (word) {
    const daysToWeekday = WEEKDAYS.findIndex((name) => name.startsWith(word)) - today.day();
    const days = word.startsWith('tod') ? 0 : word.startsWith('tom') ? 1 : daysToWeekday + (daysToWeekday > 0 ? 0 : 7);
    return today.add(days, 'day').format('YYYY-MM-DD');
  }
  const typed = Number(year ?? today.year());
  const fullYear = typed + (typed >= 100 ? 0 : typed < 50 ? 2000 : 1900);
  const date = [String(fullYear).padStart(4, '0'), month?.padStart(2, '0'), day?.padStart(2, '0')].join('-');
  return readDay(date) && date;
}

type Named = Pick<Project, 'name' | 'acronym' | 'client_name'>;
export interface RankedProject<P> {
  readonly project: P;
  /** From `WHOLE_ACRONYM` to 5, the beginning of the client's name. */
  readonly rank: number;
}
export const WHOLE_ACRONYM = 0;

/** The projects that a typed code may mean, best first. */
export function findProjectsByQuery<P extends Named>(query: string, projects: readonly P[]): RankedProject<P>[] {
  if (!query) return [];
  const sought = query.toUpperCase();
  return projects
    .map((project) => {
      const names = [project.acronym, project.name, project.client_name].map((name) => (name ?? '').toUpperCase());
      const rank = names.flatMap((name) => [name === sought, name.startsWith(sought)]).indexOf(true);
      return { project, rank };
    })
    .filter(({ rank }) => rank >= 0)
    .toSorted((a, b) => a.rank - b.rank);
}

/** A colon, a word and a blank, but no time such as "10:30 ". */
const PROJECT_CODE = /(?<!\d(?=:\d)):([\p{L}\p{N}-]+)\s/gu;

/**
 * Takes the first project code, such as ":APP ", out of a typed text when a project has it. A single letter, as in ":D ",
 * has to be the whole acronym.
 */
export function extractProjectFromText<P extends Named>(
  text: string | null | undefined,
  projects: readonly P[],
): { readonly project: P | undefined; readonly cleanedText: string } {
  const typed = text ?? '';
  for (const [token, code = ''] of typed.matchAll(PROJECT_CODE)) {
    const [best] = findProjectsByQuery(code, projects);
    if (!best || (code.length === 1 && best.rank !== WHOLE_ACRONYM)) continue;
    return { project: best.project, cleanedText: typed.replace(token, '').trim() };
  }
  return { project: undefined, cleanedText: typed };
}
