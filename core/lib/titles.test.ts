import { afterEach, beforeEach, expect, test, vi } from 'vitest';
import { extractDate, extractProjectFromText, findProjectsByQuery } from './titles.ts';

beforeEach(() => {
  vi.useFakeTimers();
  vi.stubEnv('TZ', 'America/New_York');
  vi.setSystemTime(new Date('2026-12-25T22:00:00-05:00')); // a Friday; already Saturday in Tokyo
});
afterEach(() => {
  vi.useRealTimers();
  vi.unstubAllEnvs();
});

test.each([
  ['Call Bob !tomorrow', '2026-12-26', 'Call Bob'],
  ['Call !tod Bob', '2026-12-25', 'Call  Bob'],
  ['Demo !fri', '2027-01-01', 'Demo'],
  ['Demo !saturday', '2026-12-26', 'Demo'],
  ['Demo !sun', '2026-12-27', 'Demo'],
  ['Plan !1/2/27', '2027-01-02', 'Plan'],
  ['Plan !1/2/1999', '1999-01-02', 'Plan'],
  ['Plan !1/2/50', '1950-01-02', 'Plan'],
  ['Plan !2/28', '2026-02-28', 'Plan'],
  ['Oh!mon call !mon', '2026-12-28', 'Oh!mon call'],
  ['Fix !13/45', undefined, 'Fix !13/45'],
  ['Fix !2/30', undefined, 'Fix !2/30'],
  ['!today call', undefined, '!today call'],
  ['Call !Today', undefined, 'Call !Today'],
])('"%s" is due %s', (title, date, newTitle) => {
  expect(extractDate(title)).toEqual({ date, newTitle });
});

test('words for days mean those of this machine, wherever it is', () => {
  vi.stubEnv('TZ', 'Asia/Tokyo');
  const dates = [' !today', ' !tom', ' !sat'].map((title) => extractDate(title).date);
  expect(dates).toEqual(['2026-12-26', '2026-12-27', '2027-01-02']);
});

const projects = [
  { name: 'Apple pie', acronym: 'PIE', client_name: 'Acme' },
  { name: 'Website', acronym: 'APPS', client_name: 'App' },
  { name: 'Shop', acronym: 'APP', client_name: null },
];

test('projects are ranked by acronym, name and client', () => {
  const found = (query: string) =>
    findProjectsByQuery(query, projects).map(({ project, rank }) => [project.name, rank]);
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
  expect([project?.name, rest]).toEqual([name, { cleanedText }]);
});
