/*
 * Drives the git settings page against a fake desktop bridge, placed on the global "ipc", and
 * checks what reaches the bridge, the toasts and the fields. Project settings are read from
 * "configs", while saving is a mock that does not write back to it. beforeEach restores the
 * bridge, the stored settings and the answers for project settings, so a test may replace them
 * freely.
 */
import { screen, waitFor } from '@testing-library/react';
import userEvent from '@testing-library/user-event';
import { beforeEach, expect, test, vi } from 'vitest';
import type { DesktopBridge } from '#core/desktop/desktopBridge.ts';
import type { ProjectGitConfig } from '#core/desktop/git.ts';
import { clearPersonalState } from '#core/session/personalState.ts';
import { renderInApp } from '#testing/renderInApp.tsx';
import { sampleProject } from '#testing/samples/project.ts';
import { toastError, toastSuccess } from '#ui/toasts/toasts.ts';
import GitIntegrationSettings from './GitIntegrationSettings.tsx';

// Vitest hoists this above the imports, so the page and this test get the same two mocks. They are
// created inside the factory because variables of this module are not set that early.
vi.mock('#ui/toasts/toasts.ts', () => ({ toastError: vi.fn(), toastSuccess: vi.fn() }));

const PROJECTS = [
  sampleProject({ id: 'p1', name: 'Trails', acronym: 'TRA' }),
  sampleProject({ id: 'p2', name: 'Booking', acronym: 'BOO' }),
  sampleProject({ id: 'p3', name: 'Old shop', acronym: 'OLD', status: 'closed' }),
];

/**
 * What the desktop program has stored, by project id. Only p1 has an entry at the start of a test.
 */
let configs: Record<string, ProjectGitConfig>;
/**
 * "as const" keeps success as the literal true instead of boolean, as it does with false in the
 * refusal below, so the types can tell the two apart.
 */
const answer = <Fields extends object>(fields: Fields) => ({ success: true, ...fields }) as const;
const refusal = { success: false, error: 'Disk is full' } as const;
/**
 * "satisfies" checks the object against DesktopBridge but keeps the type of each mock, so tests
 * can still call mockResolvedValue on them.
 */
const bridge = {
  gitGetBaseDir: async () => answer({ dir: '/home/mara/Sites' }),
  gitSetBaseDir: vi.fn<NonNullable<DesktopBridge['gitSetBaseDir']>>(),
  gitGetTimerStopBehavior: async () => answer({ behavior: 'prompt' }),
  gitSetTimerStopBehavior: vi.fn<NonNullable<DesktopBridge['gitSetTimerStopBehavior']>>(),
  gitGetProjectConfig: vi.fn<NonNullable<DesktopBridge['gitGetProjectConfig']>>(),
  gitSetProjectConfig: vi.fn<NonNullable<DesktopBridge['gitSetProjectConfig']>>(),
  gitGetAvailableBranchesAndRemotes: async () => answer({ branches: ['master'], remotes: ['origin'] }),
  // Reports the stored repository "trails" as an error, which the form shows as "There is no git
  // repository at this path."
  gitGetCurrentBranches: async () => answer({ branches: { trails: 'error' } }),
  claudeGetEnabled: async () => answer({ enabled: false }),
  claudeSetEnabled: vi.fn<NonNullable<DesktopBridge['claudeSetEnabled']>>(),
} satisfies DesktopBridge;

beforeEach(() => {
  clearPersonalState();
  configs = { p1: { repos: [{ name: 'trails', path: '~/trails', showDetails: true }] } };
  vi.stubGlobal('ipc', bridge);
  // Looks in "configs" when it is called. A project without an entry, such as p2, gets null, which
  // the page shows as no repositories configured.
  bridge.gitGetProjectConfig.mockImplementation(async (id) => answer({ config: configs[id] ?? null }));
  // Drops the calls counted so far and the refusal that one test leaves behind; otherwise the
  // checks for exactly one save would count those of earlier tests.
  bridge.gitSetProjectConfig.mockReset().mockResolvedValue(answer({}));
});

const open = () => renderInApp(<GitIntegrationSettings />, { state: { projects: PROJECTS } });

/**
 * Waits for the picker, which appears only after the settings have been read. Both names are
 * matched in part, so further text in the picker's or the option's name does no harm.
 */
async function choose(project: string) {
  await userEvent.click(await screen.findByRole('combobox', { name: /^Select Project/ }));
  await userEvent.click(screen.getByRole('option', { name: new RegExp(project) }));
}
const press = (name: string) => userEvent.click(screen.getByRole('button', { name }));
const valueOf = (name: string) => screen.getByLabelText<HTMLInputElement>(name).value;

test('an ordinary browser is told where this is set up', () => {
  // No waiting is needed afterwards: the page looks for the bridge in its first render. The next
  // beforeEach puts the bridge back.
  vi.stubGlobal('ipc', undefined);
  open();
  screen.getByText('Git integration is set up in the Tallowmere desktop program.');
});

test('a branch that is only proposed is not saved', async () => {
  open();
  await choose('Trails');
  const field = await screen.findByLabelText<HTMLInputElement>('Base Branch');
  // The proposed branch is only a placeholder and the value stays empty, which is why "trails" is
  // saved below without a baseBranch.
  expect([field.value, field.placeholder]).toEqual(['', 'master (auto-detect if empty)']);

  await press('Add Repo');
  // Typed without choosing a field, so this relies on "Add Repo" moving the focus to the name of
  // the new repository. The next line finds its path under that name.
  await userEvent.keyboard('api');
  await userEvent.type(screen.getByLabelText('Path of api'), '~/api');
  // Each repository has a field with this label; the second belongs to "api".
  await userEvent.type(screen.getAllByLabelText('Base Branch')[1]!, 'develop');
  await press('Save Project Settings');
  await waitFor(() => expect(toastSuccess).toHaveBeenCalledWith('Project git configuration saved!'));
  expect(bridge.gitSetProjectConfig).toHaveBeenCalledExactlyOnceWith('p1', {
    repos: [
      { name: 'trails', path: '~/trails', showDetails: true },
      { name: 'api', path: '~/api', showDetails: true, remote: '', baseBranch: 'develop' },
    ],
  });
  expect(screen.queryByText('Not saved yet')).toBeNull();
});

test("no two repositories are saved under one name, which is the folder's where none is typed", async () => {
  open();
  await choose('Trails');
  await screen.findByLabelText('Path of trails');
  await press('Add Repo');
  const [, path] = screen.getAllByLabelText(/^Path of/);
  // No name is typed, so the last folder of the path serves: "~/old/trails" gives "trails", the
  // name of the stored one. The complaint comes only with the attempt to save.
  await userEvent.type(path!, '~/old/trails');
  expect(screen.queryByText(/Another repository/)).toBeNull();
  await press('Save Project Settings');
  expect(toastError).toHaveBeenCalledWith(
    'Not saved: two repositories are called "trails". Give each a name of its own.',
  );
  expect(screen.getAllByText('Another repository is called "trails", too.')).toHaveLength(2);
  expect(bridge.gitSetProjectConfig).not.toHaveBeenCalled();

  // Adds to the end of the path, making it "~/old/trails2". The names now differ, so both warnings
  // go before anything is saved.
  await userEvent.type(path!, '2');
  expect(screen.queryByText(/Another repository/)).toBeNull();
  await press('Save Project Settings');
  await waitFor(() => expect(bridge.gitSetProjectConfig).toHaveBeenCalledOnce());
  expect(bridge.gitSetProjectConfig.mock.calls[0]![1].repos.map(({ name }) => name)).toEqual(['trails', 'trails2']);
});

test('a stored repository that is not there is told, until its path is changed', async () => {
  open();
  await choose('Trails');
  const path = await screen.findByLabelText('Path of trails');
  await screen.findByText('There is no git repository at this path.');
  await userEvent.type(path, '2');
  expect(screen.queryByText('There is no git repository at this path.')).toBeNull();
});

test('what is not saved yet is still there after a look at another project, and after a failed save', async () => {
  open();
  await choose('Trails');
  // userEvent.type adds to what is there: "~/trails" becomes "~/trails/web", the value expected
  // after the failed save.
  await userEvent.type(await screen.findByLabelText('Path of trails'), '/web');
  await choose('Booking');
  await screen.findByText('No repositories configured. This project will use global settings.');
  // The page makes a new form for each project, so the typed path has to be kept outside the form
  // to be found again here.
  await choose('Trails');
  await screen.findByText('Not saved yet');

  bridge.gitSetProjectConfig.mockResolvedValue(refusal);
  await press('Save Project Settings');
  await waitFor(() => expect(toastError).toHaveBeenCalledWith('Failed to save: Disk is full'));
  expect(valueOf('Path of trails')).toBe('~/trails/web');
  screen.getByText('Not saved yet');
});

test('repositories that could not be read cannot be overwritten by none', async () => {
  vi.spyOn(console, 'error').mockReturnValue();
  // Only the first read fails. "Try again" gets the answer set in beforeEach, and until then there
  // is no save button that could store an empty list.
  bridge.gitGetProjectConfig.mockRejectedValueOnce(new Error('gone'));
  open();
  await choose('Trails');
  await screen.findByText('The settings of this project could not be read.');
  expect(screen.queryByRole('button', { name: 'Save Project Settings' })).toBeNull();
  await press('Try again');
  await screen.findByLabelText('Path of trails');
});

test('a switch moves when the desktop program has kept the setting', async () => {
  open();
  const agent = await screen.findByLabelText<HTMLInputElement>('Enable Claude Code AI');
  bridge.claudeSetEnabled.mockResolvedValue(refusal);
  await userEvent.click(agent);
  await waitFor(() => expect(toastError).toHaveBeenCalledWith('Failed to save setting'));
  expect(agent.checked).toBe(false);

  const leave = screen.getByLabelText<HTMLInputElement>('Leave as-is');
  // The first click meets a call that throws, the second an answer of success. Together with the
  // refusal above, this covers both ways in which a setting can fail to be kept.
  bridge.gitSetTimerStopBehavior.mockRejectedValueOnce(new Error('gone')).mockResolvedValue(answer({}));
  await userEvent.click(leave);
  await waitFor(() => expect(toastError).toHaveBeenCalledWith('Error saving: gone'));
  expect(leave.checked).toBe(false);
  await userEvent.click(leave);
  await waitFor(() => expect(leave.checked).toBe(true));
});

test('an empty base directory is not sent; closed projects are listed on demand', async () => {
  open();
  await userEvent.clear(await screen.findByLabelText('Base Directory'));
  await press('Save Global Settings');
  expect(bridge.gitSetBaseDir).not.toHaveBeenCalled();

  await userEvent.click(screen.getByRole('combobox', { name: 'Select Project' }));
  expect(screen.queryByRole('option', { name: /Old shop/ })).toBeNull();
  await userEvent.click(screen.getByRole('switch'));
  screen.getByRole('option', { name: /Old shop/ });
});
