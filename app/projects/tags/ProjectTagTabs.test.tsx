/*
 * Drives the strip of tags by mouse and keyboard against a mocked tag service. A request stays
 * open until the test calls `answer`, so the strip, the store and the tasks can be compared before
 * and after the reply. That order matters: act, look at what is shown at once, answer, then look
 * at what stayed or was taken back. The mocks are set anew before each test, while the sample
 * state is shared.
 */
import { act, fireEvent, screen } from '@testing-library/react';
import { beforeEach, expect, test, vi } from 'vitest';
import { turnOfProject } from '#core/projects/turnOfProject.ts';
import type { ServiceResult } from '#core/records/result.ts';
import type { Tag } from '#core/records/tag.ts';
import { createTag, deleteTag, updateTag } from '#core/services/tags.ts';
import { inOwnTurn } from '#core/session/inOwnTurn.ts';
import { renderInApp } from '#testing/renderInApp.tsx';
import { sampleUserData } from '#testing/samples/person.ts';
import { sampleProject } from '#testing/samples/project.ts';
import { sampleTask } from '#testing/samples/task.ts';
import { ProjectTagTabs } from './ProjectTagTabs.tsx';

vi.mock('#core/services/tags.ts', () => ({ createTag: vi.fn(), updateTag: vi.fn(), deleteTag: vi.fn() }));

const tag = (id: number, title: string, order?: number): Tag => ({ id, title, project_id: 'p1', order });
/**
 * Design comes first in the list but second by `order` (1 against 0), so the strip reads Map,
 * Design while the store keeps the ids 7, 8.
 */
const [design, map] = [tag(7, 'Design', 1), tag(8, 'Map', 0)];
const state = {
  selectedProject: sampleProject({ id: 'p1' }),
  tags: [design, map],
  tasks: [sampleTask({ id: 'a', tags: [design, map] }), sampleTask({ id: 'b', tags: [map] })],
};

/**
 * Settles the latest request. A further call of the service puts its own function here, so answer
 * one request before the next is sent.
 */
let answer: (result: ServiceResult<{ tag: Tag }>) => Promise<void>;
beforeEach(() => {
  vi.resetAllMocks();
  const wait = () =>
    new Promise<ServiceResult<{ tag: Tag }>>((resolve) => {
      // `act` lets React finish the updates that follow the answer before the test looks again.
      answer = (result) => act(async () => resolve(result));
    });
  // The reset above also drops implementations, so all three get the waiting one again. The cast
  // lets one function stand for services of different types.
  for (const send of [createTag, updateTag, deleteTag]) vi.mocked(send as typeof createTag).mockImplementation(wait);
});

const setActiveTag = vi.fn();
const tabs = (activeTag?: string | number, projectId = 'p1') => (
  <ProjectTagTabs projectId={projectId} activeTag={activeTag} setActiveTag={setActiveTag} loading={false} />
);
const shown = () => screen.getByRole('group', { name: 'Tags' }).textContent;
const button = (name: string) => screen.getByRole('button', { name });

test('Enter, and leaving the field then, make one tag; a title that is blank or taken makes none', async () => {
  const { user, store } = renderInApp(tabs(), { state });
  expect(shown()).toBe('AllMapDesign');
  // "design" differs from "Design" in its capital alone, and that counts as taken.
  for (const title of ['  ', 'design']) {
    await user.click(button('Add a tag'));
    await user.keyboard(`${title}{Enter}`);
  }
  expect(createTag).not.toHaveBeenCalled();
  await user.click(button('Add a tag'));
  await user.keyboard('Text{Enter}');
  // Enter has closed the field by now. A second save on leaving would add another call to the list
  // below.
  await user.click(document.body);
  expect(vi.mocked(createTag).mock.calls).toEqual([['Text', 'p1']]);
  expect(shown()).toBe('AllMapDesignText');
  await answer({ success: true, tag: tag(9, 'Text', 2) });
  expect(store.now().tags.map(({ id }) => id)).toEqual([7, 8, 9]);
});

test('a new tag waits for a save of the project, whose list of tags lacks it', async () => {
  const { user } = renderInApp(tabs(), { state });
  let endSave = () => {};
  // Holds the same turn that adding a tag asks for, so `createTag` can't be called until `endSave`
  // runs.
  const save = inOwnTurn(turnOfProject('p1'), () => new Promise<object>((end) => (endSave = () => end({}))));
  await user.click(button('Add a tag'));
  await user.keyboard('Text{Enter}');
  // The title is in the strip at once, though no request has gone out.
  expect([shown(), vi.mocked(createTag).mock.calls]).toEqual(['AllMapDesignText', []]);
  endSave();
  await save;
  await vi.waitFor(() => expect(createTag).toHaveBeenCalledOnce());
});

test('a refused name is told and taken back, on the tasks too, and nothing else with it', async () => {
  const { user, store } = renderInApp(tabs(), { state });
  await user.dblClick(button('Map'));
  await user.clear(screen.getByRole('textbox'));
  // Equal to its own former title but for capitals. It is allowed because a tag isn't compared
  // with itself.
  await user.keyboard('MAP');
  await user.click(document.body);
  expect(updateTag).toHaveBeenCalledWith(8, 'MAP');
  const titles = () => store.now().tasks.map(({ tags }) => tags.map(({ title }) => title).join(' '));
  expect(titles()).toEqual(['Design MAP', 'MAP']);
  // Comes between the request and its refusal. Putting back a copy of the former list would lose
  // it.
  act(() => store.setItemFn('tags', (tags) => [...tags, tag(9, 'Text')]));
  await answer({ success: false, message: 'The server is closed.' });
  expect(titles()).toEqual(['Design Map', 'Map']);
  expect(shown()).toBe('AllMapDesignText');
  await screen.findByText('The server is closed.');
});

test('a tag is deleted after a question, and the filter by it ends; a refusal brings it back', async () => {
  const { user, store } = renderInApp(tabs('7'), { state });
  // The filter holds the text "7" and the tag the number 7, and both must count as the same id.
  expect(button('Design').getAttribute('aria-pressed')).toBe('true');
  fireEvent.contextMenu(button('Design'));
  await user.click(await screen.findByRole('button', { name: 'Cancel' }));
  expect(deleteTag).not.toHaveBeenCalled();
  await user.click(button('Delete tag Design'));
  await user.click(await screen.findByRole('button', { name: 'Delete' }));
  expect(setActiveTag).toHaveBeenCalledWith('all');
  expect(deleteTag).toHaveBeenCalledWith(7);
  expect([shown(), store.now().tasks[0]!.tags]).toEqual(['AllMap', [map]]);
  await answer({ success: false });
  // The tag returns at the end of the task's own list, so Map now precedes Design there. The strip
  // still sorts by `order`.
  expect([shown(), store.now().tasks[0]!.tags]).toEqual(['AllMapDesign', [map, design]]);

  // The first try may have got there all the same.
  await user.click(button('Delete tag Design'));
  await user.click(await screen.findByRole('button', { name: 'Delete' }));
  // A 404 says that the tag is gone already, so this failure brings nothing back.
  await answer({ success: false, status: 404 });
  expect([shown(), store.now().tasks[0]!.tags]).toEqual(['AllMap', [map]]);
});

test('late answers of one project change nothing in the next', async () => {
  const { user, store, rerender } = renderInApp(tabs(), { state });
  await user.click(button('Add a tag'));
  await user.keyboard('Text{Enter}');
  // The store must move on as well as the props: a late answer is judged by the store's selected
  // project.
  act(() => {
    store.setItem('selectedProject', sampleProject({ id: 'p2' }));
    store.setItem('tags', []);
  });
  rerender(tabs('all', 'p2'));
  expect(shown()).toBe('All');
  await answer({ success: true, tag: tag(9, 'Text') });
  expect([shown(), store.now().tags]).toEqual(['All', []]);
});

test('guests filter by tags and leave them as they are', () => {
  renderInApp(tabs(), { state: { ...state, userData: { ...sampleUserData(), role: 'guest_user' } } });
  expect(screen.getAllByRole('button').map(({ textContent }) => textContent)).toEqual(['All', 'Map', 'Design']);
});
