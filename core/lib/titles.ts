import type { Project } from '../records/project.ts';
import { now, readDay } from './time.ts';

const WEEKDAYS = ['sunday', 'monday', 'tuesday', 'wednesday', 'thursday', 'friday', 'saturday'];
const WORDS = ['today', 'tod', 'tomorrow', 'tom', ...WEEKDAYS.flatMap((day) => [day, day.slice(0, 3)])];
/** Nothing that goes on as a word or a number: "!tomato", "!mon-fri", "!1/5/99999". */
const DATE_TOKEN = new RegExp(
  `(?<=\\s)!(?:(${WORDS.join('|')})|(\\d{1,2})/(\\d{1,2})(?:/(\\d{4}|\\d{2}))?)(?!['’/_-]?[\\p{L}\\p{M}\\p{N}])`,
  'giu',
);

/**
 * Takes a due date such as " !tomorrow", " !fri" or " !12/25" out of a typed title. Its days are those of this machine, by
 * which lists say what is due. What stood in the title `before` it was corrected is text.
 */
export function extractDate(
  title: string,
  before = '',
): { readonly date: string | undefined; readonly newTitle: string } {
  const known = new Set([...before.matchAll(DATE_TOKEN)].map(([token]) => token));
  for (const token of title.matchAll(DATE_TOKEN)) {
    const date = known.has(token[0]) ? undefined : readDateToken(token);
    if (!date) continue;
    const rest = title.slice(0, token.index) + title.slice(token.index + token[0].length);
    return { date, newTitle: rest.trim() };
  }
  return { date: undefined, newTitle: title };
}

function readDateToken([, typedWord, month = '', day = '', year]: RegExpExecArray): string | undefined {
  const today = now();
  const word = typedWord?.toLowerCase();
  if (word) {
    const daysToWeekday = WEEKDAYS.findIndex((name) => name.startsWith(word)) - today.day();
    const days = word.startsWith('tod') ? 0 : word.startsWith('tom') ? 1 : daysToWeekday + (daysToWeekday > 0 ? 0 : 7);
    return today.add(days, 'day').format('YYYY-MM-DD');
  }
  const dayIn = (typed: number) => [typed, month.padStart(2, '0'), day.padStart(2, '0')].join('-');
  const thisYear = dayIn(today.year());
  const isLongPast = thisYear < today.subtract(1, 'month').format('YYYY-MM-DD');
  const date = year ? dayIn(toFullYear(year)) : isLongPast ? dayIn(today.year() + 1) : thisYear;
  return readDay(date) && date;
}

const toFullYear = (typed: string) => Number(typed) + (typed.length > 2 ? 0 : Number(typed) < 50 ? 2000 : 1900);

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

/**
 * The project that a word in a title names: by its whole acronym, or as the first word of its name or its client's. A
 * single letter has to be the acronym. What fits projects of several clients names the `chosen` one or none: another client
 * would read the task.
 */
export function findProjectByWord<P extends Named & Pick<Project, 'client_id'>>(
  word: string,
  projects: readonly P[],
  chosen?: P,
): P | undefined {
  const sought = word.toUpperCase();
  const restOf = (name: string | null) => {
    const whole = (name ?? '').toUpperCase();
    return whole.startsWith(sought) ? whole.slice(sought.length) : undefined;
  };
  const isWord = (rest: string | undefined) => rest !== undefined && !/^[\p{L}\p{M}\p{N}]/u.test(rest);
  const ways: ((project: P) => boolean)[] = [
    ({ acronym }) => restOf(acronym) === '',
    ({ name }) => restOf(name) === '',
    ({ name }) => isWord(restOf(name)),
    ({ client_name }) => restOf(client_name) === '',
    ({ client_name }) => isWord(restOf(client_name)),
  ];
  for (const isNamed of word.length === 1 ? ways.slice(0, 1) : ways) {
    const found = projects.filter(isNamed);
    if (found.length === 0) continue;
    if (chosen && found.includes(chosen)) return chosen;
    return found.every(({ client_id }) => client_id === found[0]!.client_id) ? found[0] : undefined;
  }
  return undefined;
}

/** A colon, a word and a blank, but no time such as "10:30 ". */
const PROJECT_CODE = /(?<!\d(?=:\d)):([\p{L}\p{N}-]+)\s/gu;

/**
 * Takes the first project code, such as ":APP ", out of a search when a project has it. A single letter, as in ":D ",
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
