import { fireEvent, screen, within } from '@testing-library/react';
import { expect, test, vi } from 'vitest';
import { type DaysReport, getDays } from '#core/services/timerLists.ts';
import { renderInApp } from '#testing/renderInApp.tsx';
import { sampleCompanyUser } from '#testing/samples/person.ts';
import DaysReportPage from './page.tsx';

vi.mock('#core/services/timerLists.ts', () => ({ getDays: vi.fn() }));

const PEOPLE = [
  sampleCompanyUser({ id: 1, name: 'Mara', user_role: 'admin' }),
  sampleCompanyUser({ id: 2, name: 'Ines', status: 'inactive' }),
  sampleCompanyUser({ id: 3, name: 'Grace', user_role: 'guest_user' }),
  sampleCompanyUser({ id: 4, name: 'Vendor', user_role: 'worker' }),
];
const on = (...seconds: number[]) =>
  Object.fromEntries(seconds.map((duration, at) => [`2024-05-0${at + 1} 00:00:00`, { duration }]));
const REPORT: DaysReport = {
  days: Object.keys(on(0, 0, 0)).map((date) => ({ date })),
  userDays: { 1: on(5400, 3599, 86_400), 4: on(17) },
  adminDays: on(5417, 0),
};

async function open(answer: Awaited<ReturnType<typeof getDays>>) {
  vi.mocked(getDays).mockResolvedValue(answer);
  renderInApp(<DaysReportPage />, { state: { company_users: PEOPLE } });
  const rows = within(await screen.findByRole('table')).getAllByRole('row');
  return rows.map((row) => Array.from(row.children));
}
const textsOf = (rows: readonly (readonly Element[])[]) => rows.map((row) => row.map((cell) => cell.textContent));

test('hours are cut off after hundredths, with a bar for their part of the day', async () => {
  const rows = await open({ success: true, ...REPORT });
  expect(textsOf(rows)).toEqual([
    ['Date', 'May 01', 'May 02', 'May 03'],
    ['Total', '1.5', '', ''],
    ['MMara', '1.5', '0.99', '24'],
    ['VVendor', '0', '', ''],
  ]);
  expect(rows[2]!.slice(1).map((cell) => (cell.firstChild as HTMLElement).style.width)).toEqual([
    '2.5px',
    expect.stringMatching(/^1\.6/),
    '40px',
  ]);
});

test('a cross leads from the cell under the pointer to its member and its day', async () => {
  const rows = await open({ success: true, ...REPORT });
  const crossed = () => rows.slice(2).map((row) => row.slice(1).map((cell) => cell.classList.contains('bg-fill')));
  expect(crossed()).toEqual([
    [true, false, false],
    [false, false, false],
  ]);
  fireEvent.pointerEnter(rows[3]![2]!);
  expect(crossed()).toEqual([
    [false, true, false],
    [true, true, false],
  ]);
});

test('without an answer the members stand alone, and the page says so', async () => {
  expect(textsOf(await open({ success: false }))).toEqual([['Date'], ['Total'], ['MMara'], ['VVendor']]);
  expect(screen.getByRole('alert').textContent).toContain("Couldn't load the report.");
});
