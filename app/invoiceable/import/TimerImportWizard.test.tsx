/*
 * Puts the wizard through whole files: each test uploads CSV text, goes through the steps by their
 * buttons and labels, and checks what appears. The services that load project tasks and existing
 * time are mocked, so the tests decide what those answer. None of the tests goes as far as sending
 * an import.
 */
import { act, screen, waitFor, within } from '@testing-library/react';
import { expect, test, vi } from 'vitest';
import { loadProjectTasks } from '#core/services/projects.ts';
import { renderInApp } from '#testing/renderInApp.tsx';
import { sampleCompanyUser } from '#testing/samples/person.ts';
import { sampleProject } from '#testing/samples/project.ts';
import { sampleProjectTasks } from '#testing/samples/projectTasks.ts';
import { sampleTask } from '#testing/samples/task.ts';
import TimerImportWizard from './TimerImportWizard.tsx';

vi.mock('#core/services/projects.ts', () => ({ loadProjectTasks: vi.fn() }));
// The company has no time yet, so no row counts as already there.
vi.mock('#core/services/timerLists.ts', () => ({
  getPayableTimers: async () => ({ success: true, timers: [], payments: [] }),
}));

const button = (name: string) => screen.getByRole<HTMLButtonElement>('button', { name });
const columns = () => screen.getAllByRole<HTMLSelectElement>('combobox', { name: /^Field for/ });
/**
 * Narrowed to the table, because the bulk mapping above it has selects for users and projects too.
 */
const cells = () => within(screen.getByRole('table', { name: 'Time to import' }));

/**
 * Uploads the text as a file to a company with the users Ada (1) and Bo (2) and the one project
 * Site. Other names in a file match nothing.
 */
async function open(content: string) {
  const state = {
    company_users: [sampleCompanyUser({ id: 1, name: 'Ada' }), sampleCompanyUser({ id: 2, name: 'Bo' })],
    projects: [sampleProject({ id: 'site', name: 'Site' })],
  };
  const app = renderInApp(<TimerImportWizard isOpen onClose={() => {}} />, { state });
  await app.user.upload(screen.getByLabelText('Drop a file here or click to browse'), new File([content], 'time.csv'));
  return app;
}

// The first two can be parsed but have no data row, a blank line not counting as one. The third
// has a quote that is never closed, so parsing itself fails.
test.each([
  ['', 'File must have at least a header row and one data row.'],
  ['Date,Hours\n\n', 'File must have at least a header row and one data row.'],
  ['Date,Hours\n"2026,1', 'Failed to parse file. Please check the format.'],
])('a file with the text %j is refused', async (content, message) => {
  await open(content);
  await screen.findByText(message);
});

test('columns are paired, and dates read, as somebody says', async () => {
  const { user } = await open('Date,Date,,Amount\n03/04/2026,x,1.5,\n');
  // The first Date column wins; the second and the nameless one start without a field.
  await waitFor(() => expect(columns().map(({ value }) => value)).toEqual(['date', '', '', 'user_amount']));
  await user.selectOptions(columns()[1]!, 'date');
  // Both columns of the pair are marked, and the step can't be left until one of them lets go.
  expect([screen.getAllByText('used twice').length, button('Review Data').disabled]).toEqual([2, true]);
  // The mapping differs from the guessed one by now, so Escape brings up a question instead of
  // closing the dialog.
  await user.keyboard('{Escape}');
  await user.click(button('Keep editing'));
  await user.selectOptions(columns()[1]!, '');
  // A date column is enough to enable the button, but the step still refuses, since nothing tells
  // a duration.
  await user.click(button('Review Data'));
  await screen.findByText('Please map Hours (or Start/End Time) so durations can be read.');
  await user.selectOptions(screen.getByLabelText('Field for Column 3'), 'hours');
  // 03/04 can be March 4 or April 3. The choice made here is what turns it into 2026-04-03 in the
  // review.
  await user.selectOptions(screen.getByLabelText('In this file, 03/04/2026 is'), 'April 3, 2026');
  await user.click(button('Review Data'));
  await screen.findByText('2026-04-03');
});

test('the choice that is unclear is led to', async () => {
  const { user } = await open('Name,Date,Hours,Project\nAda,2026-04-03,1,Harbour\n');
  await waitFor(() => expect(columns()).toHaveLength(4));
  await user.click(button('Review Data'));
  // Harbour is no project of the company, so the link has to lead to the project select. The only
  // data row is number 2, as the header is row 1.
  await user.click(await screen.findByText('1 row with something unclear'));
  await waitFor(() => expect(document.activeElement).toBe(cells().getByLabelText('Project, row 2')));
});

test('rates of the file are hidden from those who look at the screen', async () => {
  const { store, user } = await open('Date,Hours,Wage,Rate,Billed\n2026-04-03,1,$40,$50,$90\n');
  await waitFor(() => expect(columns()).toHaveLength(5));
  // Cuts off the leading "e.g. " and leaves out the samples of the first two columns, date and
  // hours.
  const rates = () =>
    screen
      .getAllByText(/^e\.g\./)
      .map(({ textContent }) => textContent!.slice(5))
      .slice(2);
  await user.selectOptions(columns()[2]!, 'user_rate');
  await user.selectOptions(columns()[3]!, ''); // its name says what it is
  act(() => store.setItem('presentationMode', 'client'));
  // Before a client the worker's pay is masked and the billed amount stays; before a worker it is
  // the other way round. Rate has no field by now and is masked all the same.
  expect(rates()).toEqual(['•••', '•••', '$90']);
  act(() => store.setItem('presentationMode', 'worker'));
  expect(rates()).toEqual(['$40', '$50', '•••']);
});

test('tasks are found on every page of a project, also after a failure, and choices stay through a look at the columns', async () => {
  // The wanted task, Pier, is on the second page and done, so it is found only if further pages
  // and finished tasks are loaded too.
  const pages = [[sampleTask({ id: 't1', title: 'Map' })], [sampleTask({ id: 't2', title: 'Pier', status: 'done' })]];
  // Just the first call fails; the later ones fall through to the implementation below.
  vi.mocked(loadProjectTasks).mockResolvedValueOnce({ success: false, error: 'Failed to fetch' });
  vi.mocked(loadProjectTasks).mockImplementation(async (_, _search, _sort, _direction, page = 1) => ({
    success: true,
    ...sampleProjectTasks(pages[page - 1]),
    last_page: 2,
  }));
  const { user } = await open('Name,Date,Hours,Project,Task\nAda,2026-04-03,1,Site,Pier\n');
  await waitFor(() => expect(columns()).toHaveLength(5));
  await user.click(button('Review Data'));
  await screen.findByText("The tasks of 1 project couldn't be loaded.");
  await user.click(cells().getByLabelText('User, row 2')); // which has its options there
  await user.selectOptions(cells().getByLabelText('User, row 2'), 'Bo');
  await user.click(button('Try again'));
  await waitFor(() => expect(cells().getByLabelText<HTMLSelectElement>('Task, row 2').value).toBe('t2'));
  expect(vi.mocked(loadProjectTasks).mock.lastCall).toEqual(['site', '', '', 'asc', 2, '', '', 'all']);

  // Going forward again reads the rows anew from the file, which says Ada. The correction to Bo,
  // id 2, has to win.
  await user.click(button('Back'));
  await user.click(button('Review Data'));
  await waitFor(() => expect(cells().getByLabelText<HTMLSelectElement>('User, row 2').value).toBe('2'));
  // One failed call and two pages after the retry; the second way into the review loads nothing
  // more.
  expect(loadProjectTasks).toHaveBeenCalledTimes(3);
});
