/*
 * Drives the import wizard through its visible controls, with only importProjects and the toasts
 * mocked, so that reading, column matching and row checks run for real. open() uploads a text as a
 * CSV file and presses Next; from there a test goes on through the columns and the review. The
 * app's state knows a single client, against which the rows are matched.
 */
import { act, screen, waitFor, within } from '@testing-library/react';
import { beforeEach, expect, test, vi } from 'vitest';
import { importProjects } from '#core/services/projects.ts';
import { renderInApp } from '#testing/renderInApp.tsx';
import { sampleClient } from '#testing/samples/client.ts';
import { toastError, toastSuccess } from '#ui/toasts/toasts.ts';
import ImportProjectsModal from './ImportProjectsModal.tsx';
import { PROJECT_CSV_TEMPLATE } from './projects/projectCsv.ts';

vi.mock('#core/services/projects.ts', () => ({ importProjects: vi.fn() }));
vi.mock('#ui/toasts/toasts.ts');

const onClose = vi.fn();
beforeEach(() => void vi.clearAllMocks());

const IMPORTED = {
  success: true,
  totals: { projects: 2, clients_created: 1, client_contracts: 0, project_contracts: 2 },
  project_id_map: {},
} as const;

const button = (name: string | RegExp) => screen.getByRole<HTMLButtonElement>('button', { name });
const cell = (name: string) => screen.getByRole<HTMLInputElement>('textbox', { name });
/**
 * Cells carry labels such as 'project_rate, row 1', so the label alone tells which one has the
 * focus.
 */
const focused = () => document.activeElement!.getAttribute('aria-label');
/** A button of a question that stands above the dialog. */
const answer = (name: string) => within(screen.getByRole('alertdialog')).getByRole('button', { name });
/**
 * Compares an element's whole text, descendants included, since getByText with a string looks only
 * at text nodes of the element itself.
 */
const summary = (text: string) => screen.getByText((_, element) => element?.textContent === text);

async function open(content: string) {
  // The name ends in a space, and still a row that says 'Acme' has to find this client: the import
  // below expects client_id 'acme' for it.
  const state = { clients: [sampleClient({ id: 'acme', name: 'Acme ' })] };
  const app = renderInApp(<ImportProjectsModal isOpen onClose={onClose} />, { state });
  await app.user.upload(screen.getByLabelText('Click to choose a CSV file'), new File([content], 'projects.csv'));
  await app.user.click(button('Next'));
  return app;
}

// The first two fail on readFile's own checks for columns and rows. The third leaves a quote open,
// so readTable throws and its message gets the prefix 'Parse error: '. Each refusal returns before
// the step changes, so the upload step stays.
test.each([
  ['', 'CSV has no header row.'],
  ['client,project\n', 'No data rows found — the file had no rows to import.'],
  ['client\n"Acme\nBolts', 'Parse error: Quoted field unterminated (row 2)'],
])('a file with the text %j is refused', async (content, message) => {
  await open(content);
  screen.getByText(message);
  expect(screen.queryByText('Column reference')).not.toBeNull();
});

const ONLY_EXAMPLE =
  'The only row here is the EXAMPLE row, which is skipped. Replace it with your own projects and upload again.';
// With the first two, readRows counts skipped rows; with the third, the blank client leaves no row
// and nothing counted as skipped, which leads to the other message.
test.each([
  [PROJECT_CSV_TEMPLATE, ONLY_EXAMPLE],
  ['client\n#old\nExample Plumbing\n', ONLY_EXAMPLE],
  [
    'client,notes\n ,Call Ada\n',
    'No data rows to import after mapping — check that your columns are mapped correctly.',
  ],
])('the file %j has nothing to look over', async (content, message) => {
  const { user } = await open(content);
  await user.click(button('Continue'));
  screen.getByText(message);
  // The refusal was about the old mapping, so a changed one has to take it away without another
  // press of Continue.
  await user.selectOptions(screen.getAllByRole('combobox').at(-1)!, '');
  expect(screen.queryByText(message)).toBeNull();
});

test('a file is matched, corrected and imported', async () => {
  vi.mocked(importProjects).mockResolvedValueOnce(IMPORTED);
  // Semicolons part the cells here, and two columns share the name Town, so a column can't be told
  // by its name alone.
  const { user } = await open('Company;Town;Town;Rate\nAcme;York;Leeds;$80\nBolts;;;90\n');
  // The first Town was matched to client_city on its own; giving the second the same field marks
  // both and locks Continue.
  await user.selectOptions(screen.getAllByLabelText('Field for Town')[1]!, 'client_city');
  expect([screen.getAllByText('used twice').length, button('Continue').disabled]).toEqual([2, true]);
  await user.selectOptions(screen.getAllByLabelText('Field for Town')[1]!, 'client_state');
  await user.click(button('Continue'));

  // Acme is the known client and Bolts a new one. The wrong cell is '$80'; 90, without a sign,
  // passes.
  summary('2 rows • 1 matched + 1 new clients • 1 row with errors');
  expect(button('Confirm import').disabled).toBe(true);
  await user.click(button('1 row with errors'));
  expect(focused()).toBe('project_rate, row 1');
  // Control+A marks the whole cell, so that 80 replaces '$80'. Enter then goes to the same column
  // one row down.
  await user.keyboard('{Control>}a{/Control}80{Enter}');
  expect(focused()).toBe('project_rate, row 2');
  await user.click(button('Confirm import'));
  // No column was mapped to the project's name, so Bolts gets its client's. A client_id of null
  // goes with a client that isn't known yet.
  expect(vi.mocked(importProjects).mock.lastCall![0]).toMatchObject([
    { client_id: 'acme', client_name: 'Acme', client_city: 'York', client_state: 'Leeds', project_rate: '80' },
    { client_id: null, client_name: 'Bolts', project_name: 'Bolts', client_city: '', project_rate: '90' },
  ]);
  expect(within(screen.getByRole('dialog')).getByRole('status').textContent).toBe('Import complete');
  await user.click(button('Done'));
  expect(onClose).toHaveBeenCalledOnce();
});

test('what was corrected stays through a look at the columns, where the file says the same', async () => {
  const { user } = await open('client,town,code\nAcme,York,A\nBolts,Leeds,B\nNuts,Hull,C\n');
  await user.click(button('Continue'));
  await user.type(cell('client_city, row 1'), '!');
  await user.type(cell('project_acronym, row 1'), '!');
  await user.click(button('Remove row: 2'));
  expect(focused()).toBe('Remove row: 2'); // of the next one
  await user.click(button('Back'));
  await user.selectOptions(screen.getByLabelText('Field for code'), 'client_zip');
  await user.click(button('Continue'));
  // The town is still read into client_city, so 'York!' stays. Nothing feeds project_acronym any
  // more, so its correction goes. Row 2 is Nuts because the removal of Bolts outlasts the
  // rebuilding, too.
  expect([cell('client_city, row 1').value, cell('project_acronym, row 1').value]).toEqual(['York!', '']);
  expect(cell('client, row 2').value).toBe('Nuts');

  await user.keyboard('{Escape}');
  await user.click(button('Keep editing'));
  expect(onClose).not.toHaveBeenCalled();
});

// An answer without a status leaves open whether the server did the work, and a second import
// could double the projects; hence the question. The 422 is a certain refusal and is shown in its
// own words.
test('after a lost answer it says that nobody knows, and asks before it imports a second time', async () => {
  vi.mocked(importProjects).mockResolvedValueOnce({ success: false, error: 'Failed to fetch' });
  vi.mocked(importProjects).mockResolvedValueOnce({ success: false, status: 422, message: 'Row 1 is wrong.' });
  const { user } = await open('client\nAcme\n');
  await user.click(button('Continue'));
  await user.click(button('Confirm import'));
  expect(screen.getByRole('alert').textContent).toContain("isn't known whether the projects were imported");
  await user.click(button('Confirm import'));
  await user.click(answer('Cancel'));
  expect(importProjects).toHaveBeenCalledOnce();
  await user.click(button('Confirm import'));
  await user.click(answer('Import again'));
  expect(screen.getByRole('alert').textContent).toBe('Row 1 is wrong.');
});

test.each([
  [IMPORTED, toastSuccess, 'Imported 2 projects + 1 new client'],
  [{ success: false, status: 422, message: 'Row 1 is wrong.' } as const, toastError, 'Import failed. Row 1 is wrong.'],
])('an import that ends after closing is told: %j', async (result, toast, text) => {
  // Holds the answer back until the test calls it, so that the dialog can be closed while the
  // import is still running.
  let end = () => {};
  vi.mocked(importProjects).mockReturnValueOnce(new Promise((resolve) => (end = () => resolve(result))));
  const { user, rerender } = await open('client\nAcme\n');
  await user.click(button('Continue'));
  await user.type(cell('client, row 1'), ' Inc');
  await user.click(button('Confirm import'));
  await user.keyboard('{Escape}');
  screen.getByText("You'll be told how it ends. If it fails, your corrections are lost.");
  await user.click(answer('Close'));
  expect(onClose).toHaveBeenCalledOnce();
  // onClose is a mock and closes nothing, so the test does what the parent would. Only then does
  // the answer arrive, and a toast is the one way left to tell it.
  rerender(<ImportProjectsModal isOpen={false} onClose={onClose} />);
  await act(async () => end());
  await waitFor(() => expect(toast).toHaveBeenCalledWith(text));
});
