/*
 * Renders the rooms of a task on project p1, then changes the client of that project in the store.
 * Name and client id must change together, and both the chat and the task must be asked to load
 * again.
 */
import { act, screen } from '@testing-library/react';
import { expect, test, vi } from 'vitest';
import { renderInApp } from '#testing/renderInApp.tsx';
import { sampleMessage } from '#testing/samples/chatPanel.ts';
import { sampleProject } from '#testing/samples/project.ts';
import { type OpenTask, OpenTaskContext } from '../open/openTask.ts';
import { toTaskData } from '../open/taskData.ts';
import { useTaskRooms } from './useTaskRooms.ts';

const project = (client_id: string, client_name: string) =>
  sampleProject({ id: 'p1', client_id, client_name, client_company_id: null });

test("when the task's project goes to another client, the room has the name of who reads it", () => {
  const task = {
    openTaskId: 'a1',
    taskData: toTaskData({ id: 'a1', project_id: 'p1' }),
    project: { client_name: 'Birch' },
    reload: vi.fn(),
  } as Partial<OpenTask> as OpenTask;
  const refresh = vi.fn();
  const messages = new Map([['client', [sampleMessage()]]]);
  function Rooms() {
    const { rooms } = useTaskRooms({ messages, first: undefined, refresh });
    // A room without a client id renders nothing, so just the client's room is looked at.
    return rooms.map(({ name, clientId }) => clientId && <p key={clientId}>{`${name} is ${clientId}`}</p>);
  }
  const { store } = renderInApp(
    <OpenTaskContext value={task}>
      <Rooms />
    </OpenTaskContext>,
    { state: { projects: [project('c1', 'Birch')] } },
  );
  screen.getByText('Birch is c1');
  expect(refresh).not.toHaveBeenCalled();
  // The task itself still says Birch, so Alder can come from the projects list alone.
  act(() => store.setItem('projects', [project('c2', 'Alder')]));
  screen.getByText('Alder is c2');
  // Once each: the first render asked for nothing.
  expect([refresh, task.reload].map((ask) => vi.mocked(ask).mock.calls.length)).toEqual([1, 1]);
});
