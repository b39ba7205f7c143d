/*
 * Checks what short marks in a task's title mean: "!" before a day sets the due date, ":" before a
 * word names a project. A mark that is understood is taken out of the title, and one that isn't
 * stays as text. The present is frozen in New York, since words such as "!tomorrow" depend on it,
 * and the projects are one shared list.
 */
import { afterEach, beforeEach, expect, test, vi } from 'vitest';
import { extractDate, extractProjectFromText, findProjectByWord, findProjectsByQuery } from './titles.ts';

beforeEach(() => {
  vi.useFakeTimers();
  vi.stubEnv('TZ', 'America/New_York');
  // In UTC it is already 03:00 on the 26th, so code that took today from there would be a day
  // late.
  vi.setSystemTime(new Date('2026-12-25T22:00:00-05:00')); // a Friday; already Saturday in Tokyo
});
afterEach(() => {
  vi.useRealTimers();
  vi.unstubAllEnvs();
});

test.each<readonly [string, string | undefined, string]>([
  ['Call Bob !tomorrow', '2026-12-26', 'Call Bob'],
  ['Call !tod Bob', '2026-12-25', 'Call  Bob'],
  ['Demo !fri', '2027-01-01', 'Demo'],
  ['Demo !saturday', '2026-12-26', 'Demo'],
  ['Demo !sun', '2026-12-27', 'Demo'],
  ['Plan !1/2/27', '2027-01-02', 'Plan'],
  ['Plan !1/2/1999', '1999-01-02', 'Plan'],
  ['Plan !1/2/50', '1950-01-02', 'Plan'],
  ['Demo !Fri', '2027-01-01', 'Demo'],
  ['Call Bob !tomorrow, then !fri.', '2026-12-26', 'Call Bob , then !fri.'],
  ['Oh!mon call !mon', '2026-12-28', 'Oh!mon call'],
  ['Fix !13/45', undefined, 'Fix !13/45'],
  ['Fix !2/30', undefined, 'Fix !2/30'],
  ['!today call', undefined, '!today call'],
  ['Fix !2/30 !12/28', '2026-12-28', 'Fix !2/30'],
  ...['!tomato', "!tom's car", '!mon-fri', '!saté', '!12/251', '!1/5/99999', '!1/5/027'].map(
    (word) => [`Buy ${word}`, undefined, `Buy ${word}`] as const,
  ),
])('"%s" is due %s', (title, date, newTitle) => {
  // Today is a Friday, so "!fri" is a week away, not today. The first valid date counts and later
  // ones stay; a mark at the very start, or with more letters behind it, is text.
  expect(extractDate(title)).toEqual({ date, newTitle });
});

test.each([
  ['2026-12-28', '!1/5', '2027-01-05'],
  ['2026-12-28', '!11/28', '2026-11-28'],
  ['2026-12-28', '!11/27', '2027-11-27'],
  ['2027-01-02', '!12/25', '2027-12-25'],
  ['2027-12-28', '!2/29', '2028-02-29'],
  ['2028-12-28', '!2/29', undefined],
  ['2027-02-20', '!2/29', undefined],
])('on %s, "%s" without a year is %s', (today, typed, date) => {
  vi.setSystemTime(new Date(`${today}T12:00:00-05:00`));
  // Without a year, a day up to 30 days past stays in this year: November 28 does on December 28,
  // but November 27 moves to the next. February 29 gives no date if the year so found lacks it.
  expect(extractDate(`Pay ${typed}`).date).toBe(date);
});

test('a date that stood in the title before it was corrected is text', () => {
  const before = 'Reveiw the !Friday notes';
  expect(extractDate('Review the !Friday notes', before).date).toBeUndefined();
  // "!Friday" was there before, so it stays in the title, and the newly typed "!mon" gives the
  // date.
  expect(extractDate('Review the !Friday notes !mon', before)).toEqual({
    date: '2026-12-28',
    newTitle: 'Review the !Friday notes',
  });
});

test('words for days mean those of this machine, wherever it is', () => {
  vi.stubEnv('TZ', 'Asia/Tokyo');
  const dates = [' !today', ' !tom', ' !sat'].map((title) => extractDate(title).date);
  // The same moment is noon on Saturday the 26th in Tokyo, so "!sat" means the Saturday after.
  expect(dates).toEqual(['2026-12-26', '2026-12-27', '2027-01-02']);
});

const projects = [
  { name: 'Apple pie', acronym: 'PIE', client_name: 'Acme', client_id: '1' },
  { name: 'Website', acronym: 'APPS', client_name: 'App', client_id: '2' },
  { name: 'Shop', acronym: 'APP', client_name: null, client_id: null },
];

test('projects are ranked by acronym, name and client', () => {
  const found = (query: string) =>
    findProjectsByQuery(query, projects).map(({ project, rank }) => [project.name, rank]);
  // The best match counts: Website has "App" as its client too, but is ranked by its acronym,
  // which begins with the query. The result follows the rank, not the list.
  expect(found('app')).toEqual([
    ['Shop', 0],
    ['Website', 1],
    ['Apple pie', 3],
  ]);
  expect([found('ACME'), found('')]).toEqual([[['Apple pie', 4]], []]);
});

test.each([
  [':APP write docs', 'Shop', 'write docs'],
  ['Write :pi docs', 'Apple pie', 'Write docs'],
  ['Write docs :APP', undefined, 'Write docs :APP'],
  ['At 10:30 call', undefined, 'At 10:30 call'],
  ['At 10:30 call :APP ', 'Shop', 'At 10:30 call'],
  ['Thank Ann :p for :APP docs', 'Shop', 'Thank Ann :p for docs'],
  [null, undefined, ''],
])('"%s" belongs to %s', (text, name, cleanedText) => {
  const { project, ...rest } = extractProjectFromText(text, projects);
  // A space must follow the word, so ":APP" at the very end is left alone. Words that name no
  // project, such as ":30" or ":p", are passed over, and the search goes on behind them.
  expect([project?.name, rest]).toEqual([name, { cleanedText }]);
});

test.each([
  ['app', 'Shop'],
  ['apple', 'Apple pie'],
  ['acme', 'Apple pie'],
  ['web', undefined],
  ['s', undefined],
])('in a title, ":%s " names %s', (word, name) => {
  // The whole acronym wins over Apple pie, which also begins with "app". The beginning of a name
  // isn't enough for "web", nor is a single letter.
  expect(findProjectByWord(word, projects)?.name).toBe(name);
});
