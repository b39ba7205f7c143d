/*
 * Runs the provider of an open project against a small server in memory and checks what it sends,
 * shows and keeps. Probe copies the project and its description out of React, so the tests act on
 * them without the real panes; rest lets the autosave delay pass, and sent lists the requests. The
 * mocked services work on stored, so a test plays a colleague by changing it. With a list in
 * waiting, saves hang until the test answers them. beforeEach resets all this, as unsent changes
 * would otherwise pass from one test to the next.
 */
import { act, screen } from '@testing-library/react';
import { useLayoutEffect } from 'react';
import { beforeEach, expect, test, vi } from 'vitest';
import { type ProjectMember, projectMember } from '#core/records/project.ts';
import { maybe, record, wholeList } from '#core/records/record.ts';
import { loadProjectTasks, type ProjectTasks, updateProject, updateProjectUser } from '#core/services/projects.ts';
import { getVaultMembers } from '#core/services/vault.ts';
import { clearPersonalState } from '#core/session/personalState.ts';
import { unsentTexts } from '#core/session/unsentTexts.ts';
import { renderInApp } from '#testing/renderInApp.tsx';
import { sampleCompanyUser } from '#testing/samples/person.ts';
import { sampleProject, sampleResource } from '#testing/samples/project.ts';
import { sampleProjectTasks } from '#testing/samples/projectTasks.ts';
import { type OpenProject, useOpenProject } from './openProject.ts';
import { OpenProjectProvider } from './OpenProjectProvider.tsx';
import { saveLeftProjects } from './state/saveLeftProjects.ts';
import { useDescription } from './state/useDescription.ts';

// vi.mock is hoisted above the imports, so the answers that need stored are given in beforeEach.
vi.mock('#core/services/projects.ts', () => ({
  loadProjectTasks: vi.fn(),
  updateProject: vi.fn(),
  updateProjectUser: vi.fn(async () => ({ success: true })),
}));
// With this answer a member is removed without a question; the test of the vault gives others.
vi.mock('#core/services/vault.ts', () => ({ getVaultMembers: vi.fn(async () => ({ success: false, status: 404 })) }));

/**
 * The membership gets the same id as the person; a test that must tell them apart sets another
 * pivot id.
 */
const member = (id: number): ProjectMember => ({
  ...sampleCompanyUser({ id }),
  pivot: { id, company_user_id: id, default_user_rate: null },
});

/** The projects as the server has them. */
let stored: Record<string, ProjectTasks>;
/** Ends the saves that wait, in their order; without them, a save is answered at once. */
let waiting: ((isAccepted: boolean) => void)[] | undefined;
let project: OpenProject;
let description: ReturnType<typeof useDescription>;
/** All descriptions that were drawn, each time. */
let drawn: string[];

beforeEach(() => {
  // The autosave delay runs on these two; promises and other timers stay real.
  vi.useFakeTimers({ toFake: ['setTimeout', 'clearTimeout'] });
  clearPersonalState();
  for (const place of unsentTexts.now().keys()) unsentTexts.remove(place);
  waiting = undefined;
  drawn = [];
  const all = sampleProjectTasks();
  const named = (id: string) => ({
    ...all,
    project: sampleProject({ id, name: id }),
    project_users: [1, 2].map(member),
  });
  stored = { a: named('a'), b: named('b') };
  // Looks into stored at the time of the call, so a load brings what a test has put there since.
  vi.mocked(loadProjectTasks).mockImplementation(async (id) => ({ success: true, ...stored[id]! }));
  // Tags, attachments and notifications are not stored here, so tests check them in sent().
  // mockReset also forgets the calls and one-time answers of the test before.
  vi.mocked(updateProject)
    .mockReset()
    .mockImplementation(async ({ id, users, tags: _tags, attachments: _files, notifications: _mine, ...fields }) => {
      // The call stands still until a test takes this resolver out of waiting and calls it with
      // true or false.
      const isAccepted = !waiting || (await new Promise<boolean>((end) => waiting!.push(end)));
      if (!isAccepted) return { success: false, status: 500, message: 'Down.' };
      // Read after the wait, so that what a test changed in stored meanwhile is kept.
      const before = stored[id]!;
      const project_users = users?.map(member) ?? before.project_users;
      stored[id] = { ...before, project: { ...before.project, ...(fields as object) }, project_users };
      return { success: true, ...stored[id] };
    });
  // Vitest runs a function that beforeEach returns once the test is over.
  return () => vi.useRealTimers();
});

function Probe() {
  const opened = { project: useOpenProject(), description: useDescription() };
  // Without a dependency list this runs after each commit of Probe, so project and description
  // match what was last drawn.
  useLayoutEffect(() => {
    ({ project, description } = opened);
    drawn.push(description.description);
  });
  return null;
}

async function open(projectId = 'a', onClose = () => {}) {
  const opened = (id: string) => (
    <OpenProjectProvider projectId={id} onClose={onClose}>
      <Probe />
    </OpenProjectProvider>
  );
  const app = renderInApp(opened(projectId));
  // Lets the first load settle; until then nothing can be changed.
  await act(async () => undefined);
  // openOther passes another projectId to the provider at the same place in the tree, without
  // unmounting the app.
  return { ...app, openOther: (id: string) => act(async () => app.rerender(opened(id))) };
}
const rest = () => act(() => vi.advanceTimersByTimeAsync(800));
const sent = () => vi.mocked(updateProject).mock.calls.map(([changes]) => changes);

test('changes are saved together when they rest, each as a change of what colleagues have made of the project', async () => {
  await open();
  act(() => project.change({ name: 'Trails' }));
  act(() => project.setAssigned([2]));
  // Colleague 3 joins on the server only. The person's change is that 1 goes, which makes [2, 3]
  // of [1, 2, 3]; sending their own list, [2], would throw 3 out.
  stored.a = { ...stored.a!, project_users: [1, 2, 3].map(member) };
  expect(sent()).toEqual([]);
  await rest();
  expect(sent()).toEqual([{ id: 'a', name: 'Trails', users: [2, 3] }]);
  expect([project.fields.name, project.assigned]).toEqual(['Trails', [2, 3]]);
});

test('with a slow server, each project gets its own changes, and those made during a save follow it', async () => {
  waiting = [];
  const { openOther, unmount } = await open();
  act(() => project.change({ name: 'First' }));
  await rest();
  // The save of First hangs in waiting, so all from here to the loop happens during it.
  act(() => project.change({ name: 'Second' }));
  await openOther('b');
  act(() => project.change({ acronym: 'B' }));
  unmount();
  // Three saves are due, two of a and one of b. The rest after each answer lets the one that had
  // to follow begin.
  for (let count = 0; count < 3; count++) {
    await vi.waitFor(() => expect(waiting!.length).toBeGreaterThan(0));
    await act(async () => waiting!.shift()!(true));
    await rest();
  }
  // The order between the projects is left open. The sort is stable, so First before Second is
  // still checked.
  expect(sent().toSorted((one, other) => one.id.localeCompare(other.id))).toEqual([
    { id: 'a', name: 'First' },
    { id: 'a', name: 'Second' },
    { id: 'b', acronym: 'B' },
  ]);
});

test.each([
  ['before the server knows of it', [], []],
  ['after that, with the rate that a colleague has just set', [[1], [1, 2]], [{ id: 22, default_user_rate: 70 }]],
])('who is taken out is put back %s', async (_, users, rates) => {
  const { user } = await open();
  // The project was loaded without a rate for 2, so the editor doesn't know of the 70 yet.
  const rated = { ...member(2), pivot: { ...member(2).pivot, default_user_rate: 70 } };
  stored.a = { ...stored.a!, project_users: [member(1), rated] };
  // The promise is not awaited, as it resolves only when the offer to undo is over.
  await act(async () => void project.removeMember(member(2)));
  expect(project.assigned).toEqual([1]);
  const undo = await vi.waitFor(() => screen.getByRole('button', { name: 'Undo' }));
  // With no users expected, the undo comes before the save, and nothing is sent at all.
  if (users.length > 0) {
    await rest();
    const save = vi.mocked(updateProject).getMockImplementation()!;
    // Who is put back gets a new membership, 22 instead of 2, without a rate. The 70 therefore has
    // to be sent again, for 22.
    const again = { ...member(2), pivot: { ...member(2).pivot, id: 22 } };
    vi.mocked(updateProject).mockImplementation(async (changes) => {
      await save(changes);
      stored.a = { ...stored.a!, project_users: [member(1), again] };
      return { success: true, ...stored.a };
    });
  }
  await user.click(undo);
  await rest();
  expect(project.assigned).toEqual([1, 2]);
  expect(sent().map((changes) => changes.users)).toEqual(users);
  expect(vi.mocked(updateProjectUser).mock.calls.map(([change]) => change)).toEqual(rates);
  // In the first case the rate is still the null of the first load.
  expect(project.members[1]!.pivot.default_user_rate).toBe(users.length > 0 ? 70 : null);
});

test('the last one with the key to the vault is not taken out unasked', async () => {
  const keeper = (id: number, has_access: boolean) => ({ user_id: member(id).user_id, public_key: null, has_access });
  const { user } = await open();
  // The vault lists its members by user_id, so these need ids that match.
  stored.a = { ...stored.a!, project_users: [1, 2].map((id) => ({ ...member(id), user_id: id })) };
  await act(async () => project.reload());
  vi.mocked(getVaultMembers).mockResolvedValue({
    success: true,
    data: { members: [] },
    members: [
      { ...keeper(1, false), user_id: 1 },
      { ...keeper(2, true), user_id: 2 },
    ],
  });
  // Only 2 has access, so this removal waits for an answer, and Cancel leaves both in place.
  await act(async () => void project.removeMember(member(2)));
  await user.click(await vi.waitFor(() => screen.getByRole('button', { name: 'Cancel' })));
  expect(project.assigned).toEqual([1, 2]);
  vi.mocked(getVaultMembers).mockResolvedValueOnce({ success: false, status: 403 }); // to an owner from outside
  await act(async () => void project.removeMember(member(1)));
  // After a 403 it is unknown who has the key, so even taking out 1 is asked about.
  await vi.waitFor(() => screen.getByText(/^If nobody else has the key/));
  await user.click(screen.getByRole('button', { name: 'Cancel' }));
  expect(project.assigned).toEqual([1, 2]);
  // The one-time 403 is used up. The list shows that 2 still has the key, so 1 goes without a
  // question.
  await act(async () => void project.removeMember(member(1)));
  expect(project.assigned).toEqual([2]);
});

test('what is taken back while the server is taking it ends as the person left it', async () => {
  waiting = [];
  await open();
  const steps = [
    () => project.change({ name: 'Trails' }),
    () => project.setAssigned([2]),
    () => project.setOverride('taskCompleted', 'push', true),
  ];
  for (const step of steps) act(step);
  await rest();
  // These are the values of the first load, but the save under way carries the others. They must
  // still count as changes, or the server would keep Trails.
  act(() => project.change({ name: 'a' }));
  act(() => project.setAssigned([1, 2]));
  act(() => project.setOverride('taskCompleted', 'push', undefined));
  await act(async () => waiting!.shift()!(true));
  // The save leaves [2] on the server, and 1 is added to that again, hence [2, 1].
  expect([project.fields.name, project.assigned, project.overrides]).toEqual(['a', [2, 1], {}]);
  await rest();
  await act(async () => waiting!.shift()!(true));
  expect(sent()[1]).toMatchObject({ name: 'a', users: [2, 1], notifications: { overrides: {} } });
});

test('what is taken back goes back on the server, too, though a save had no answer and the next did not get through', async () => {
  await open();
  act(() => project.change({ name: 'Trails' }));
  const save = vi.mocked(updateProject).getMockImplementation()!;
  // The server stores Trails, but the editor sees a failure. Comparing with the name it loaded, a,
  // would wrongly find nothing to send.
  vi.mocked(updateProject).mockImplementationOnce(async (changes) => {
    await save(changes);
    return { success: false }; // its answer is lost
  });
  await rest();
  // Spoils one load, so the first of the two rounds below doesn't get through.
  vi.mocked(loadProjectTasks).mockResolvedValueOnce({ success: false, status: 503 });
  for (const _ of [1, 2]) {
    act(() => project.change({ name: 'a' }));
    await rest();
  }
  expect([stored.a!.project.name, project.fields.name]).toEqual(['a', 'a']);
});

test('what is taken back after a refusal, while each change is tried by itself, ends as the person left it', async () => {
  await open();
  act(() => project.change({ name: 'Trails', acronym: 'TRA' }));
  const refusal = { success: false, status: 422 } as const;
  // The first refusal is for both changes together. The second is for a try with a single change,
  // and the acronym is taken back while that runs.
  vi.mocked(updateProject)
    .mockResolvedValueOnce(refusal)
    .mockImplementationOnce(async () => {
      project.change({ acronym: '' });
      return refusal;
    });
  await rest();
  // What was changed during the save has a delay of its own.
  await rest();
  expect([stored.a!.project.acronym, project.fields.acronym]).toEqual(['', '']);
});

test('who goes on writing after a save keeps their place: the former description is never drawn in between', async () => {
  await open();
  act(() => description.type('<p>Mine</p>'));
  // Only draws from the save on count. The sets below differ if any other text was drawn, and also
  // if nothing was.
  drawn = [];
  await act(() => project.save());
  expect(description.isUnsaved).toBe(false);
  expect(new Set(drawn)).toEqual(new Set(['<p>Mine</p>']));
});

test('a description that is put back while its save begins stays as it was', async () => {
  await open();
  act(() => description.type('<p>Mine</p>'));
  const newest = { success: true as const, ...stored.a! };
  // A save loads the newest record first; putting the text back at that moment leaves nothing to
  // send.
  vi.mocked(loadProjectTasks).mockImplementationOnce(async () => {
    description.type(newest.project.description ?? '');
    return newest;
  });
  await act(() => project.save());
  expect(sent()).toEqual([]);
});

test('a new file goes though it was saved while the person was asked whether to remove it', async () => {
  const file = sampleResource({ id: 5, resource_type: 'file', file_path: 'up/plan.pdf' });
  stored.a = { ...stored.a!, project: { ...stored.a!.project, files: [file] } };
  await open();
  // The entry still has its upload token, while the record already holds the file under id 5. The
  // file_path is what connects them.
  act(() => project.removeFile({ token: 'new', name: 'plan.pdf', file_path: 'up/plan.pdf' }));
  expect(project.resources).toEqual([]);
  await rest();
  expect(sent()).toEqual([{ id: 'a', attachments: [] }]);
});

test('a link that is added during a save stays in the list, though the answer to the save does not know of it', async () => {
  await open();
  const link = sampleResource({ id: 7, type: 'link', resource_type: 'project_resource' });
  const { project: before } = stored.a!;
  // The link enters the list while the save runs, but the answer carries the project from before.
  // Taking that answer over as it is would drop the link.
  vi.mocked(updateProject).mockImplementation(async () => {
    stored.a = { ...stored.a!, project: { ...before, resources: [link] } };
    project.takeResources((entries) => [...entries, link]);
    return { success: true, ...stored.a, project: before };
  });
  act(() => project.change({ name: 'Trails' }));
  await rest();
  expect(project.resources).toMatchObject([{ id: 7 }]);
});

test('what the server refuses is taken back, and all else is saved', async () => {
  await open();
  const save = vi.mocked(updateProject).getMockImplementation()!;
  // Refuses whatever contains default_task_owner, so the name and the description get through only
  // in requests without it.
  vi.mocked(updateProject).mockImplementation(async (changes) =>
    changes.default_task_owner ? { success: false, status: 422, message: 'There is no such person.' } : save(changes),
  );
  act(() => project.change({ name: 'Trails', default_task_owner: 9 }));
  act(() => description.type('<p>Mine</p>'));
  expect(await act(() => project.save())).toBe(false);
  expect(stored.a!.project).toMatchObject({ name: 'Trails', description: '<p>Mine</p>' });
  expect([project.fields.default_task_owner, description.isUnsaved]).toEqual([null, false]);
  await screen.findByText('There is no such person.');
});

test('whoever closes the editor during a save is not kept waiting, and its end closes no other project', async () => {
  waiting = [];
  const onClose = vi.fn();
  const { openOther } = await open('a', onClose);
  act(() => description.type('<p>Mine</p>'));
  act(() => project.close());
  await vi.waitFor(() => expect(waiting).toHaveLength(1));
  expect(onClose).not.toHaveBeenCalled();
  // The first close waits for its save; the second no longer does.
  act(() => project.close());
  expect(onClose).toHaveBeenCalledOnce();
  await openOther('b');
  // The answer for a arrives while b is open, where another onClose would close the wrong project.
  await act(async () => waiting!.shift()!(true));
  expect(onClose).toHaveBeenCalledOnce();
});

test('a project that is deleted meanwhile shows what was written there', async () => {
  await open();
  act(() => project.change({ name: 'Trails' }));
  act(() => description.type('<p>A long thought</p>'));
  // The load that comes before the save meets the 404, so the change is never sent.
  vi.mocked(loadProjectTasks).mockResolvedValue({ success: false, status: 404, message: 'Project not found.' });
  await rest();
  expect([project.isGone, description.description]).toEqual([true, '<p>A long thought</p>']);
  expect(sent()).toEqual([]);
});

test('what a failing server does not take stays, and closing asks about it', async () => {
  waiting = [];
  const onClose = vi.fn();
  const { user, unmount } = await open('a', onClose);
  act(() => project.change({ name: 'Trails' }));
  act(() => description.type('<p>Written here</p>'));
  act(() => void project.close());
  await vi.waitFor(() => expect(waiting).toHaveLength(1));
  // This gives the 500 of the mock, which is no verdict on the changes, so they are kept.
  await act(async () => waiting!.shift()!(false));
  expect(onClose).not.toHaveBeenCalled();
  await user.click(await vi.waitFor(() => screen.getByRole('button', { name: 'Keep editing' })));
  unmount();
  // The shift above emptied waiting, so an entry here is a new save, begun by unmounting.
  await vi.waitFor(() => expect(waiting).toHaveLength(1)); // a last try
  await act(async () => waiting!.shift()!(false));

  await open();
  // The server still has the name a, so both texts come from what was kept on this machine.
  expect([project.fields.name, description.description]).toEqual(['Trails', '<p>Written here</p>']);
  waiting = undefined; // the server is back
});

test('a slow server holds nobody up: a second "Close" closes at once, and the late answer closes nothing else', async () => {
  waiting = [];
  const onClose = vi.fn();
  const { openOther } = await open('a', onClose);
  act(() => project.change({ name: 'Trails' }));
  act(() => void project.close());
  await vi.waitFor(() => expect(waiting).toHaveLength(1));
  expect(onClose).not.toHaveBeenCalled();
  act(() => void project.close());
  expect(onClose).toHaveBeenCalledOnce();
  await openOther('b');
  await act(async () => waiting!.shift()!(true));
  expect([onClose.mock.calls.length, stored.a!.project.name]).toEqual([1, 'Trails']);
});

test('a description that somebody else has changed is not written over', async () => {
  await open();
  act(() => description.type('<p>Mine</p>'));
  stored.a = { ...stored.a!, project: { ...stored.a!.project, description: '<p>Theirs</p>' } };
  await act(() => project.save());
  // The text was begun on another description than the one now loaded, so the save stops at a
  // conflict until keepMine decides it.
  expect(sent()).toEqual([]);
  act(() => project.conflict!.keepMine());
  await act(() => project.save());
  expect(sent()).toEqual([{ id: 'a', description: '<p>Mine</p>' }]);
});

test('nobody is taken out of a project whose members the server left out of an answer', async () => {
  await open();
  const whole = stored.a!;
  // Passes an empty answer through a record reader, to get what a missing member list is read as.
  const members = record<Pick<ProjectTasks, 'project_users'>>({ project_users: maybe(wholeList(projectMember)) });
  stored.a = { ...whole, ...members.read({}, () => {}, '') };
  act(() => project.setAssigned([1, 2, 3]));
  await rest();
  // Adding 3 can't be applied to members that are unknown, so the change waits for a load that has
  // them.
  expect(sent()).toEqual([]);
  stored.a = whole;
  await act(() => project.save());
  expect(sent()).toEqual([{ id: 'a', users: [1, 2, 3] }]);
});

test('what a closed program has left is saved at the next start; a description waits for its writer', async () => {
  // The place names the project and the field.
  unsentTexts.keep('project a name', { text: 'Trails', data: { record: JSON.stringify({ value: 'Trails' }) } });
  unsentTexts.keep('project a description', { text: '<p>Half a sen</p>', from: '' });
  const { store } = renderInApp(null);
  await saveLeftProjects(store, false);
  expect(sent()).toEqual([{ id: 'a', name: 'Trails' }]);
  // With true the description goes as well, which makes the second request.
  await saveLeftProjects(store, true);
  expect(sent()).toHaveLength(2);
});
