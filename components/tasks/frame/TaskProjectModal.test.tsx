/*
 * Checks how the dialog of a task and its project is left and how its tabs change, with the app's
 * store as the source of what is open. The task's view is replaced by a bare textarea and the
 * project's editor by one input, so only the dialog's own rules are at work. Each test opens the
 * host with some ids in the state and then looks at the store or at which panel is hidden.
 */
import { act, fireEvent, screen } from '@testing-library/react';
import { useImperativeHandle, useState } from 'react';
import { expect, test, vi } from 'vitest';
import type { AppState } from '#core/store/state.ts';
import { useAppContext } from '#core/store/useAppContext.ts';
import { renderInApp } from '#testing/renderInApp.tsx';
import { sampleTask } from '#testing/samples/task.ts';
import { type ProjectEditorProps, TaskProjectModal } from './TaskProjectModal.tsx';

// A textarea is enough here, as the first test needs a field that Escape can leave.
vi.mock('./EditTaskModal.tsx', () => ({
  EditTaskModal: ({ openTaskId }: { readonly openTaskId: string }) => <textarea aria-label={`Task ${openTaskId}`} />,
}));

function ProjectEditor({ projectId, setProjectUnsaved, handle, onClose }: ProjectEditorProps) {
  const [text, setText] = useState('');
  // Reports on every keystroke, so an emptied input counts as saved again.
  const type = (typed: string) => {
    setText(typed);
    setProjectUnsaved?.(typed !== '');
  };
  // `revert` goes through `type`, which both empties the input and reports that nothing is
  // unsaved.
  useImperativeHandle(handle, () => ({ close: onClose, revert: () => type('') }));
  return <input aria-label={`Project ${projectId}`} value={text} onChange={({ target }) => type(target.value)} />;
}
const projectEditor = async () => ({ default: ProjectEditor });

/**
 * Closing clears both ids, since either one alone keeps `isOpen` true.
 */
function Host({ hasEditor }: { readonly hasEditor: boolean }) {
  const { state, setItem } = useAppContext();
  const close = () => {
    setItem('editTaskId', undefined);
    setItem('editProjectId', undefined);
  };
  return (
    <TaskProjectModal
      isOpen={Boolean(state.editTaskId ?? state.editProjectId)}
      onClose={close}
      {...(hasEditor && { projectEditor })}
    />
  );
}

async function open(state: Partial<AppState>, hasEditor = true) {
  const tasks = [sampleTask({ id: 'a1', project_id: 'p1' }), sampleTask({ id: 'a2', project_id: 'p1' })];
  const app = renderInApp(<Host hasEditor={hasEditor} />, { state: { tasks, ...state } });
  // Lets promises begun by the first render settle, such as the one that brings the project's
  // editor.
  await act(async () => undefined);
  return app;
}
const escape = () => fireEvent.keyDown(document.activeElement!, { key: 'Escape' });
/**
 * A label that isn't found gives undefined, not null, so this is true only for an element that
 * exists and has no hidden ancestor.
 */
const isShown = (label: string) => screen.queryByLabelText(label)?.closest('[hidden]') === null;

test('Escape leaves a field first, then the dialog; a click beside it does nothing', async () => {
  const { store } = await open({ editTaskId: 'a1' }, false);
  expect(screen.queryByRole('tab')).toBeNull();
  const dialog = screen.getByRole('dialog', { name: 'Fix the map' });
  screen.getByLabelText('Task a1').focus();
  // This click lands on the backdrop around the dialog, and the task must still be open after it.
  fireEvent.click(dialog.closest('.tlm-between-drawers')!);
  escape();
  expect(store.now().editTaskId).toBe('a1');
  expect(document.activeElement).toBe(dialog);

  // Another task in the same open dialog must replace the first one.
  act(() => store.setItem('editTaskId', 'a2'));
  expect(screen.getByLabelText('Task a2')).toBeTruthy();
  escape();
  expect(store.now().editTaskId).toBeUndefined();
});

test('what is not saved of a project is asked about before another tab or the page takes its place', async () => {
  const { store, user } = await open({ editProjectId: 'p1', editTaskId: 'a1' });
  // With both ids given, the task comes first.
  expect([isShown('Task a1'), isShown('Project p1')]).toEqual([true, false]);
  await user.click(screen.getByRole('tab', { name: 'Project' }));
  expect([isShown('Task a1'), isShown('Project p1')]).toEqual([false, true]);

  await user.type(screen.getByLabelText('Project p1'), 'New name');
  await user.click(screen.getByRole('tab', { name: 'Task' }));
  screen.getByText('Are you sure you want to change the tab?');
  await user.click(screen.getByRole('button', { name: 'Cancel' }));
  expect(isShown('Project p1')).toBe(true);

  await user.keyboard('{Escape}');
  screen.getByText('Are you sure you want to close the modal?');
  await user.click(screen.getByRole('button', { name: 'Cancel' }));
  expect(store.now().editProjectId).toBe('p1');

  await user.click(screen.getByRole('tab', { name: 'Task' }));
  await user.click(screen.getByRole('button', { name: 'Ignore Changes' }));
  expect(isShown('Task a1')).toBe(true);
  await user.click(screen.getByRole('tab', { name: 'Project' }));
  // The panel was only hidden meanwhile, so the empty value shows that `revert` was called.
  expect(screen.getByLabelText<HTMLInputElement>('Project p1').value).toBe('');
});

test('a project without a task has the dialog to itself', async () => {
  await open({ editProjectId: 'p1' });
  expect(isShown('Project p1')).toBe(true);
  expect(screen.queryByRole('tab')).toBeNull();
});
