/*
 * Plays an import from another tool through field pairing, review, tasks and invitations, with the
 * services and toasts mocked. preview() uploads a file, presses Preview and leaves a test at what
 * follows; the tests vary parts of the PREVIEW answer for their case. The projects are imported
 * first, because the ids in that answer are what the tasks are sent with.
 */
import { screen, within } from '@testing-library/react';
import { beforeEach, expect, test, vi } from 'vitest';
import type { ImportPreview } from '#core/records/import.ts';
import { getImportSources, importTasks, previewImport } from '#core/services/imports.ts';
import { importProjects } from '#core/services/projects.ts';
import { renderInApp } from '#testing/renderInApp.tsx';
import { sampleCompanyUser, sampleUserData } from '#testing/samples/person.ts';
import { toastSuccess } from '#ui/toasts/toasts.ts';
import ToolImportModal from './ToolImportModal.tsx';

vi.mock('#core/services/imports.ts', () => ({
  getImportSources: vi.fn(),
  previewImport: vi.fn(),
  importTasks: vi.fn(),
}));
vi.mock('#core/services/projects.ts', () => ({ importProjects: vi.fn() }));
vi.mock('#ui/toasts/toasts.ts');

const onClose = vi.fn();
const onImported = vi.fn();
const button = (name: string) => screen.getByRole<HTMLButtonElement>('button', { name });
/**
 * One dialog can stand above another; the last in the document is taken, and its label tells the
 * step.
 */
const title = () => screen.getAllByRole('dialog').at(-1)!.getAttribute('aria-label');

/**
 * Holds the file twice: as fields already read, and in `_raw` as cells by column key, from which a
 * column without a field, such as Price, can still be paired. Folder is in field_map but not among
 * source_columns.
 */
const PREVIEW: ImportPreview = {
  display_name: 'Orbit',
  rows: [
    {
      client_name: 'Bolts',
      project_name: 'Shop',
      client_rate: null,
      assignees: ['ada@x.test', 'Gus@x.test'],
      _raw: { 0: 'Shop', 1: '$80' },
    },
    {
      client_name: 'Nuts',
      project_name: 'Care',
      client_rate: null,
      assignees: ['bo@x.test'],
      _raw: { 0: 'Care', 1: '' },
    },
  ],
  tasks: [
    { title: 'Pin colours', source_project_name: 'Shop', _raw: {} },
    { title: 'Print', source_project_name: 'Shop', status: 'done', _raw: {} },
  ],
  source_columns: [
    { key: '0', label: 'Board', sample: 'Shop' },
    { key: '1', label: 'Price', sample: '$80' },
  ],
  field_map: [
    { source: 'Folder', target: 'client_name' },
    { source: 'Board', target: 'project_name' },
  ],
  task_field_map: [
    { source: 'Card', target: 'title' },
    { source: 'Board', target: 'source_project_name' },
  ],
  diagnostics: [],
};

beforeEach(() => {
  vi.clearAllMocks();
  const sources = [
    { id: 'orbit', display_name: 'Orbit', export_format: 'csv' },
    { id: 'other', display_name: 'Other tool' },
  ];
  vi.mocked(getImportSources).mockResolvedValue({ success: true, sources });
  const totals = { projects: 1, clients_created: 1 };
  vi.mocked(importProjects).mockResolvedValue({ success: true, totals, project_id_map: { Shop: 'p1' } });
});

async function preview(read: Partial<ImportPreview> = {}, role: 'admin' | 'user' = 'admin') {
  vi.mocked(previewImport).mockResolvedValue({ success: true, ...PREVIEW, ...read });
  // The role stands in two places of the user's data, and both get the same one.
  const userData = sampleUserData({ role, companyUser: { ...sampleUserData().companyUser, user_role: role } });
  const app = renderInApp(<ToolImportModal isOpen onClose={onClose} onImported={onImported} />, {
    state: { userData, company_users: [sampleCompanyUser({ email: 'gus@x.test', user_role: 'guest_user' })] },
  });
  const file = new File(['Board'], 'export.csv');
  // findBy waits, since the sources come through a promise and the chooser isn't there at once.
  await app.user.upload(await screen.findByLabelText('Choose csv…'), file);
  await app.user.click(button('Preview'));
  // No source was chosen above, so 'orbit', the first of the two, was taken by itself.
  expect(previewImport).toHaveBeenCalledWith('orbit', file);
  return app;
}

test('projects, tasks and people come over, as they were put right', async () => {
  // These numbers don't depend on what is sent; they give the toast both of its parts, created and
  // skipped.
  vi.mocked(importTasks).mockResolvedValue({
    success: true,
    totals: { tasks_created: 1, skipped_no_project_match: 1 },
  });
  const { user } = await preview();
  expect(title()).toBe('Map Orbit fields to Tallowmere');
  // The first one belongs to the projects: with tasks in the file, the same column can be paired
  // for them, too.
  await user.selectOptions(screen.getAllByLabelText('Field for Price')[0]!, 'Client rate');
  await user.click(button('Continue'));

  expect([title(), button('Import 2 rows').disabled]).toEqual(['Review Orbit import (2 rows)', true]);
  await user.click(button('Remove row: 2'));
  await user.clear(screen.getByLabelText('Rate ($/hr), row 1'));
  await user.type(screen.getByLabelText('Rate ($/hr), row 1'), '82.5');
  await user.click(button('Import 1 row'));
  // The rate goes out as the number 82.5, not as typed text. The removed row is missing, and
  // `_raw` must not be sent along, or the comparison would fail.
  const sent = {
    client_name: 'Bolts',
    project_name: 'Shop',
    client_rate: 82.5,
    assignees: ['ada@x.test', 'Gus@x.test'],
  };
  expect(importProjects).toHaveBeenCalledWith([sent]);
  expect(toastSuccess).toHaveBeenLastCalledWith('Imported 1 project + 1 new client');
  // Told as soon as the projects are in, while tasks and invitations are still to come.
  expect(onImported).toHaveBeenCalledOnce();

  expect(title()).toBe('Step 3 of 3 — also import 2 tasks?');
  // Takes the tick away, which leaves one of the two tasks for the button further down.
  await user.click(screen.getByRole('checkbox', { name: 'Import Print' }));
  // Escape doesn't close here but asks first, and the person can return to the tasks with the
  // choice unchanged.
  await user.keyboard('{Escape}');
  await user.click(button('Back to the tasks'));
  await user.click(button('Import 1 task'));
  // The map is the one importProjects answered with; through it the source_project_name 'Shop'
  // leads to the project 'p1'.
  expect(importTasks).toHaveBeenCalledWith([{ title: 'Pin colours', source_project_name: 'Shop' }], { Shop: 'p1' });
  expect(toastSuccess).toHaveBeenLastCalledWith('Imported 1 task (1 skipped — no project match)');

  // A second Email field would make getByLabelText throw, so a single person is proposed. The
  // assignee of the removed row is gone with it, and the guest is recognised although the file
  // writes the address with a capital letter.
  const invitation = screen.getByRole('dialog', { name: 'Invite team from Orbit' });
  // Not Gus, who is a client's guest.
  expect(within(invitation).getByLabelText<HTMLInputElement>('Email').value).toBe('ada@x.test');
  // The projects and tasks are long in, yet the import counts as closed only when the invitation
  // is done with.
  expect(onClose).not.toHaveBeenCalled();
  await user.click(within(invitation).getByRole('button', { name: 'Cancel' }));
  expect(onClose).toHaveBeenCalledOnce();
});

test('a rate of a project can be put right, too; who may not invite anybody is not led there', async () => {
  const { user } = await preview({ tasks: [] }, 'user');
  await user.click(button('Continue'));
  // This button puts the focus into the wrong cell, so the keys that follow replace its text
  // without a click.
  await user.click(button('1 row with errors'));
  await user.keyboard('{Control>}a{/Control}80');
  await user.click(button('Import 2 rows'));
  // The empty object fits any row; it is there because toMatchObject compares the length of the
  // list, which has to be two.
  expect(vi.mocked(importProjects).mock.lastCall![0]).toMatchObject([{ project_rate: '80' }, {}]);
  // Without tasks and without the right to invite, nothing follows the projects, so the dialog
  // closes at once.
  expect(onClose).toHaveBeenCalledOnce();
});

test('without the cells of the file, a column keeps the field that was guessed or none', async () => {
  // Without `_raw` there are no cells from which another field could be filled, so a column can
  // only keep its field or lose it.
  const withoutCells = ({ _raw, ...row }: ImportPreview['rows'][number]) => row;
  await preview({ rows: PREVIEW.rows.map(withoutCells), tasks: [] });
  const fieldsFor = (column: string) =>
    within(screen.getByLabelText(`Field for ${column}`))
      .getAllByRole('option')
      .map((option) => option.textContent);
  expect(fieldsFor('Board')).toEqual(["— don't import —", 'Project name (required)']);
  expect(fieldsFor('Price')).toEqual(["— don't import —"]);
  // Folder has the longer choice all the same, though it isn't among source_columns.
  expect(fieldsFor('Folder').length).toBeGreaterThan(2);
});

test('projects stay as they were put right when other columns are paired, where they have the same lines', async () => {
  const cells = ['Shop Bolts', 'Care Nuts', 'Care Gull'].map((line) => line.split(' '));
  const rows = cells.map(([board, price], line) => ({ client_name: null, line, _raw: { 0: board!, 1: price! } }));
  const { user } = await preview({ rows, tasks: [], field_map: [{ source: 'Client', target: 'client_name' }] });
  const pair = (column: string, field: string) =>
    user.selectOptions(screen.getByLabelText(`Field for ${column}`), field);
  const projects = () => screen.getAllByLabelText<HTMLInputElement>(/^Project, row/).map(({ value }) => value);
  await pair('Board', 'Project name (required)');
  await user.click(button('Continue'));
  for (const row of [1, 2]) await user.type(screen.getByLabelText(`Project, row ${row}`), '!');
  await user.click(button('Back'));
  await pair('Client', '');
  await pair('Price', 'Client name (required)');
  await user.click(button('Continue'));
  expect(projects()).toEqual(['Shop!', 'Care', 'Care']);
  await user.click(button('Back'));
  await pair('Price', '');
  await pair('Client', 'Client name (required)');
  await user.click(button('Continue'));
  expect(projects()).toEqual(['Shop!', 'Care!']);
});

test('a required field has to come from somewhere', async () => {
  const { user } = await preview({ tasks: [] });
  // The project name now has no column, which locks Continue. Any column will do in its place, as
  // Price shows next.
  await user.selectOptions(screen.getByLabelText('Field for Board'), '');
  expect(button('Continue').disabled).toBe(true);
  await user.selectOptions(screen.getByLabelText('Field for Price'), 'Project name (required)');
  expect(button('Continue').disabled).toBe(false);
});

test('a file without projects says so and leads back to the choice, a refused one stays chosen', async () => {
  const { user } = await preview({ rows: [], tasks: [], source_columns: [], field_map: [], task_field_map: [] });
  screen.getByText('Nothing to import. Try a different file.');
  await user.click(button('Back'));
  expect(title()).toBe('Import from another tool');
  // Takes the place of the good answer that preview() has set, which would otherwise be given for
  // the second file as well.
  vi.mocked(previewImport).mockResolvedValue({ success: false, status: 422, message: 'That is no table.' });
  await user.upload(screen.getByLabelText('Choose csv…'), new File([''], 'b.csv'));
  await user.click(button('Preview'));
  expect(screen.getByRole('alert').textContent).toBe('That is no table.');
  screen.getByText('b.csv');
});
