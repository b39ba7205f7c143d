/*
 * Tests how projects are made, changed, deleted and exported, through the same routes that pages
 * use. Each test has a server of its own at a fixed time, so what one deletes or renames does not
 * reach the next. People with different rights sign in, and results are checked in the answers, by
 * loading again or in the server's records.
 */
import { randomUUID } from 'node:crypto';
import { afterEach, beforeEach, expect, it } from 'vitest';
import type { Project, ProjectMember, ProjectResource } from '#core/records/project.ts';
import { testClock } from '../../clock.ts';
import { clientId, projectId, taskId, who } from '../../demoIds.ts';
import { signIn } from '../../signIn.ts';
import { type Sandbox, startSandbox } from '../../startSandbox.ts';

let server: Sandbox;
// `void` keeps the hook from returning the server: Vitest gives a meaning to what a hook returns
// and calls a returned function as a clean-up.
beforeEach(async () => void (server = await startSandbox({ clock: testClock('2026-03-02T10:00:00Z') })));
afterEach(() => server.close());

interface Saved {
  readonly project: Project;
  readonly project_users: readonly ProjectMember[];
}
const TRAILS = projectId(1);

it('makes a project once, however often a page asks, for a client with or without a company', async () => {
  const mara = await signIn(server, 1);
  // Only Theo is named, yet Mara is expected among the users as well, since she makes the project.
  const form = { name: 'Shop window', client_id: clientId(2), client_company_id: '', due_at: '', users: [who.theo] };
  const id = randomUUID();
  const first = await mara('POST projects', { projects: { id, ...form } });
  expect(first).toMatchObject({
    projects: {
      id,
      client_id: clientId(2),
      due_at: null,
      users: [{ company_user_id: who.mara }, { company_user_id: who.theo }],
    },
    project_users: [{ id: who.mara }, { id: who.theo }],
  });
  // The same id with another name gets the first answer again: a repeated request neither renames
  // the project nor makes a second one.
  expect(await mara('POST projects', { projects: { id, ...form, name: 'Again' } })).toEqual(first);
  expect(server.records.projects.filter((row) => row.id === id)).toHaveLength(1);
  // Names no client, only a company; the client has to be found from it.
  const byCompany = { id: randomUUID(), name: 'Trail map', client_company_id: 201 };
  expect(await mara('POST projects', { projects: byCompany })).toMatchObject({ projects: { client_id: clientId(1) } });
  // Two fields are wrong at once, and the answer has to name both.
  expect(await mara('POST projects', { projects: { id: randomUUID(), name: ' ', client_id: 'x' } })).toMatchObject({
    http: 422,
    errors: { name: ['A project needs a name.'], client_id: ['There is no such client.'] },
  });
});

it('changes only what is sent, and keeps the files and rates of those who stay', async () => {
  const mara = await signIn(server, 1);
  const { project } = await mara<Saved>(`GET load-projects/${TRAILS}`);
  const rated = project.users.find((link) => link.company_user_id === who.theo)!;
  // Gives Theo's link a rate first, so that the save below has something to lose.
  await mara(`PUT project_users/${rated.id}`, { id: rated.id, default_user_rate: 62.5 });
  // Skips the second file, which is then missing from what is sent and has to be gone afterwards.
  const [brief, , checklist] = project.files;
  // A list that is sent stands for the whole: who or what is not in it leaves the project. The
  // name and the client are not sent and have to stay. Tags take their order from their place, so
  // 3 gets 0 and 1 gets 1, while the kept files come back with the brief first, although it was
  // sent last.
  const saved = await mara<Saved>(`PUT projects/${TRAILS}`, {
    id: TRAILS,
    users: [who.theo, who.ivo],
    tags: [3, 1],
    attachments: [
      checklist,
      ...project.resources,
      { name: 'new.pdf', file_path: 'up/new.pdf', type: 'application/pdf' },
      brief,
    ],
  });
  expect(saved).toMatchObject({
    project: {
      name: project.name,
      client_id: project.client_id,
      files: [brief, checklist, { name: 'new.pdf', is_featured: true }],
      resources: project.resources,
    },
    tags: [
      { id: 1, order: 1 },
      { id: 3, order: 0 },
    ],
  });
  // Compares Theo's link whole, its id included: a link that was deleted and made anew would fail
  // here. Ivo is new and starts without a rate.
  expect(saved.project.users).toEqual([
    { ...rated, default_user_rate: 62.5 },
    expect.objectContaining({ company_user_id: who.ivo, default_user_rate: null }),
  ]);
});

it('lets a guest choose what a project tells them, and nothing else', async () => {
  const sam = await signIn(server, 6);
  // The settings alone say what differs from everywhere else: new tasks are quiet there, closed ones aren't.
  await sam(`PUT projects/${TRAILS}`, { notifications: { notify_task_added: true, notify_task_closed: true } });
  expect(await sam(`GET load-projects/${TRAILS}`, { page_number: '1' })).toMatchObject({
    notification_settings: { notify_task_added: true },
    notification_overrides: { taskAdded: { push: true } },
  });
  // Overrides that are sent replace the earlier ones. `taskAdded` is not among them, so
  // `notify_task_added` is false again below.
  const overrides = { taskCompleted: { push: false } };
  await sam(`PUT projects/${TRAILS}`, { notifications: { notify_task_completed: false, overrides } });
  expect(await sam(`GET load-projects/${TRAILS}`, { page_number: '1' })).toMatchObject({
    notification_settings: { notify_task_added: false, notify_task_completed: false },
    notification_overrides: overrides,
  });
  // One field that a guest may not change is enough to refuse the request, although notifications
  // come with it.
  expect(await sam(`PUT projects/${TRAILS}`, { name: 'Mine', notifications: {} })).toMatchObject({ http: 403 });
});

it('takes all that belongs to a deleted project along, except the time that was tracked', async () => {
  const [mara, theo] = [await signIn(server, 1), await signIn(server, 4)];
  expect(await theo(`DELETE projects/${TRAILS}`)).toMatchObject({ http: 403 });
  // Looks for time that hangs on a task as well, so that both links can be seen to go, and that is
  // on no invoice.
  const { id } = server.records.timers.find((row) => row.project_id === TRAILS && row.task_id && !row.invoice_id)!;
  const before = await mara(`GET timer/${id}`);
  expect(await mara(`DELETE projects/${TRAILS}`)).toMatchObject({ success: true });
  expect(await mara(`GET load-projects/${TRAILS}`)).toMatchObject({ http: 404 });
  expect(await mara(`GET project-messages/${TRAILS}`)).toMatchObject({ http: 404 });
  // The project's tasks went with it, so one of them cannot be restored on its own.
  expect(await mara(`GET restore-task/${taskId(2)}`)).toMatchObject({ http: 422 });
  // Only the two links may change. All else has to stay as it was, the name of the project
  // included, which can no longer be looked up.
  const after = { ...before, project_id: null, task_id: null };
  expect(await mara(`GET timer/${id}`)).toEqual(after);
  const saved = { timer: { notes: 'Billed by hand', project_name: before.project_name } };
  // Time that has lost its project can still be edited and keeps the project's name.
  expect(await mara(`POST timer/save/${id}`, { ...after, notes: 'Billed by hand' })).toMatchObject(saved);
});

it('keeps links and notes, and refuses what pages could not open', async () => {
  const mara = await signIn(server, 1);
  const add = <Fields extends object>(fields: object) =>
    mara<Fields>('POST project-resources', { project_id: TRAILS, ...fields });
  const { resource } = await add<{ resource: ProjectResource }>({ type: 'link', url: 'trails.example', label: '' });
  expect(resource).toMatchObject({ url: 'https://trails.example', name: 'https://trails.example', sort_order: 5 });
  // This is a valid URL, but not one that a page could open as a link, so it is refused under
  // `url`.
  expect(await add({ type: 'link', url: 'javascript:alert()' })).toMatchObject({
    http: 422,
    errors: { url: expect.anything() },
  });
  expect(await add({ type: 'note', label: 'Words', body: '<p>Trail</p>' })).toMatchObject({
    resource: { type: 'note', body: '<p>Trail</p>', url: null },
  });
  await mara(`DELETE project-resources/${resource.id}`);
  const { project } = await mara<Saved>(`GET load-projects/${TRAILS}`);
  // The deleted link is gone, and the new note stands after the two that were there before.
  expect(project.resources.map(({ name }) => name)).toEqual(['Staging site', 'Words we use', 'Words']);
});

it('writes the tasks of a project for a spreadsheet, which takes none of them for a formula', async () => {
  const task = server.records.tasks.find((row) => row.id === taskId(2))!;
  // With a single task left, the second line of the file has to be this one. Its title starts like
  // a formula and holds a comma, quotes and letters beyond ASCII.
  server.records.tasks = [{ ...task, title: '=1+1, "Größe"' }];
  // Signs in by hand to get at the token, because the answer below is read as text through a plain
  // `fetch`.
  const session = await (await signIn(server))('POST login', { email: 'user1@demo.test', password: 'demo-Pass1' });
  const headers = { authorization: `Bearer ${String(session.access_token)}` };
  const response = await fetch(`${server.url}/api/load-project-csv/${TRAILS}`, { headers });
  // The first line holds the names of the columns.
  const [, line] = (await response.text()).split('\r\n');
  // The apostrophe in front makes a spreadsheet take the title for text. Quotes within a field are
  // doubled, as CSV asks, and the field is quoted because of its comma.
  expect(line).toMatch(/^"'=1\+1, ""Größe""",/);
});
