import { act, screen, waitFor } from '@testing-library/react';
import { expect, test, vi } from 'vitest';
import type { UploadedFile } from '#core/api/uploads.ts';
import { DEFAULT_TASK_STATUSES } from '#core/lib/statuses.ts';
import type { ServiceResult } from '#core/records/result.ts';
import { uploadFiles } from '#core/services/files.ts';
import { loadProjectDetails } from '#core/services/projects.ts';
import { createTask } from '#core/services/tasks.ts';
import { unsentTexts } from '#core/session/unsentTexts.ts';
import { createAppStore } from '#core/store/createAppStore.ts';
import { renderInApp } from '#testing/renderInApp.tsx';
import { ME, sampleCompanyUser, sampleUserData } from '#testing/samples/person.ts';
import { sampleProject } from '#testing/samples/project.ts';
import { sampleTask } from '#testing/samples/task.ts';
import { chooseFile } from '../../files/upload/chosenFile.ts';
import { useShownNewTasks } from './leftOutTasks.ts';
import { QuickAddTaskRow } from './QuickAddTaskRow.tsx';
import { writtenTasks } from './writtenTasks.ts';

vi.mock('#core/services/tasks.ts', () => ({ createTask: vi.fn() }));
vi.mock('#core/services/files.ts', () => ({ uploadFiles: vi.fn() }));
vi.mock('#core/services/projects.ts', () => ({ loadProjectDetails: vi.fn() }));

const create = vi.mocked(createTask).mockImplementation(async ({ task: { id, title } }) => ({
  success: true,
  task: sampleTask({ id, title }),
  task_users: [],
}));
const sent = () => create.mock.calls.map(([{ task }]) => task);
const projects = [sampleProject({ id: 'b1', name: 'Trail finder', acronym: 'KES', status: 'open' })];
const assigned = [1];

test('a line needs a project, which can be typed; the next one waits for nothing and has nobody', async () => {
  create.mockClear();
  const onTaskCreated = vi.fn();
  const { user, store } = renderInApp(
    <QuickAddTaskRow showProjectSelector defaultAssigned={assigned} onTaskCreated={onTaskCreated} />,
    { state: { projects } },
  );
  const title = screen.getByRole('combobox', { name: 'New task' });
  await user.type(title, 'Order pins !tomorrow{Enter}');
  expect(screen.getByText('Select a project first')).toBeTruthy();
  await user.type(title, ' :KES ');
  expect(screen.queryByText('Select a project first')).toBeNull();
  await user.type(title, '{Enter}');
  await user.type(title, 'Order maps{Enter}');
  await waitFor(() => expect(onTaskCreated).toHaveBeenCalledTimes(2));
  const due_date = expect.stringMatching(/^\d{4}-\d\d-\d\d$/) as string;
  expect(sent()).toMatchObject([
    { title: 'Order pins', project_id: 'b1', priority: 'regular', status: 'open', due_date, users: [1] },
    { title: 'Order maps', project_id: 'b1', users: [] },
  ]);
  expect(store.now().tasks.map((task) => task.title)).toEqual(['Order maps', 'Order pins']);
});

test('in the list of one project, no word names another', async () => {
  create.mockClear();
  const { user } = renderInApp(<QuickAddTaskRow />, { state: { projects, selectedProject: projects[0] } });
  const title = screen.getByRole('combobox', { name: 'New task' });
  for (const words of ['Ask :kes', 'Ask :KES now', 'KES: ask']) await user.type(title, `${words}{Enter}`);
  await waitFor(() => expect(sent().map((task) => task.title)).toEqual(['Ask :kes', 'Ask :KES now', 'KES: ask']));
});

test('pictures that are to become tasks need a project, too, which can be made on the way', async () => {
  const { user } = renderInApp(<QuickAddTaskRow showProjectSelector />, {
    state: { projects: [], projectsAge: () => 0 },
  });
  const clipboard = new DataTransfer();
  clipboard.items.add(new File(['map'], 'map.png', { type: 'image/png' }));
  await user.click(screen.getByRole('combobox', { name: 'New task' }));
  await user.paste(clipboard);
  await user.click(screen.getByRole('button', { name: 'Create 1 task' }));
  expect(await screen.findByRole('button', { name: 'Add a project' })).toBeTruthy();
});

test('in their own list people are on each task that names nobody else; one that the list leaves out is told', async () => {
  create.mockClear();
  const company_users = [sampleCompanyUser({ id: 1002, name: 'Theo Okafor' })];
  const statusLists = [...DEFAULT_TASK_STATUSES];
  const restricted = [{ ...projects[0]!, status_list: 'completed,hold,in-progress' }];
  function OwnList() {
    useShownNewTasks(({ title }) => title !== 'Order maps');
    return <QuickAddTaskRow showProjectSelector isForMe />;
  }
  const { user, store } = renderInApp(<OwnList />, { state: { projects: restricted, company_users, statusLists } });
  const title = screen.getByRole('combobox', { name: 'New task' });
  await user.type(title, 'KES: Order pins{Enter}');
  await user.type(title, 'Order maps{Enter}');
  await user.type(title, 'Order ink @the');
  await user.click(await screen.findByRole('option', { name: /Theo Okafor/ }));
  await user.type(title, '{Enter}');
  await waitFor(() => expect(sent()).toHaveLength(3));
  expect(sent().map(({ users }) => users)).toEqual([[ME], [ME], [1002]]);
  expect(sent()[0]).toMatchObject({ title: 'Order pins', project_id: 'b1', status: 'in-progress' });

  await screen.findByText("“Order maps” is created, but doesn't fit this list.");
  await user.click(screen.getByRole('button', { name: 'Open' }));
  expect(store.now().currentView).toMatchObject({ type: 'task', id: sent()[1]!.id });
});

test('a task waits for its files in the list; those that are lost with the page are named', async () => {
  create.mockClear();
  let answer: (stored: ServiceResult<{ files: UploadedFile[] }>) => void = () => {};
  vi.mocked(uploadFiles).mockImplementation(() => new Promise((resolve) => (answer = resolve)));
  const { user, store } = renderInApp(<QuickAddTaskRow />, { state: { selectedProject: projects[0] } });
  const title = screen.getByRole('combobox', { name: 'New task' });
  const picture = new File(['map'], 'map.png', { type: 'image/png' });
  const clipboard = new DataTransfer();
  clipboard.items.add(picture);
  await user.click(title);
  const cells = new DataTransfer(); // spreadsheets add a picture of the text
  cells.items.add(picture);
  cells.setData('text/html', '<table><tr><td>Order</td></tr></table>');
  cells.setData('text/plain', 'Order ');
  await user.paste(cells);
  expect(screen.queryByRole('heading')).toBeNull();
  await user.paste(clipboard);
  expect(screen.getByRole('heading', { name: '1 file is pasted.' })).toBeTruthy();
  await user.click(screen.getByRole('button', { name: 'Add to this task' }));
  await user.type(title, 'pins{Enter}');
  expect(store.now().tasks).toMatchObject([{ title: 'Order pins', _optimistic: true }]);
  expect(sent()).toEqual([]);

  const kept = [...unsentTexts.now()].find(([place]) => place.startsWith('new task '))!;
  const file = { name: 'map.png', type: 'image/png', filename: '1-map.png', file_path: '1-map.png' } as UploadedFile;
  await act(async () => answer({ success: true, files: [file] }));
  await waitFor(() => expect(sent()).toMatchObject([{ title: 'Order pins', attachments: [{ name: 'map.png' }] }]));

  // As the next page finds it when this one had ended before.
  unsentTexts.keep(...kept);
  await act(() => writtenTasks.finish(createAppStore({ userData: sampleUserData() })));
  expect(await screen.findByText(/“Order pins” is created.*map\.png/)).toBeTruthy();
});

test('a file that the server refuses holds a task back once, not for ever', async () => {
  create.mockClear();
  vi.mocked(uploadFiles).mockResolvedValue({ success: false, status: 413 });
  const { store } = renderInApp(null);
  const film = chooseFile(new File(['film'], 'trail.mov'));
  await act(() => writtenTasks.add(store, { id: 'n1', title: 'Cut the film', project_id: 'b1' }, [film]));
  expect(store.now().tasks).toMatchObject([
    { _error: true, _errorMessage: "The files couldn't be uploaded. Click to retry." },
  ]);
  expect(sent()).toEqual([]);
  await act(() => writtenTasks.retry(store, 'n1'));
  expect(sent()).toMatchObject([{ id: 'n1', attachments: [] }]);
  expect(await screen.findByText(/“Cut the film” is created.*trail\.mov/)).toBeTruthy();
});

test('a task whose project the person has lost can be discarded wherever they are', async () => {
  create.mockResolvedValueOnce({ success: false, status: 422 });
  vi.mocked(loadProjectDetails).mockResolvedValue({ success: false, status: 404 });
  const { user, store } = renderInApp(null);
  await act(() => writtenTasks.add(store, { id: 'n2', title: 'Fix the door', project_id: 'b2' }));
  await screen.findByText("“Fix the door” isn't created: its project is gone, or you aren't in it.");
  await user.click(screen.getByRole('button', { name: 'Discard' }));
  expect([writtenTasks.has('n2'), store.now().tasks]).toEqual([false, []]);
});
