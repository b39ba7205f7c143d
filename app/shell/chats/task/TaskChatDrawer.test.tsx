import { act, fireEvent, screen } from '@testing-library/react';
import { beforeEach, expect, test, vi } from 'vitest';
import type { ChatPanelProps } from '#components/chat/panel/chatPanelProps.ts';
import { getTaskMessagesInitial } from '#core/services/taskMessages.ts';
import { getTaskDetailsWithoutMessages, getTaskQuick, setTaskSystemStatus } from '#core/services/tasks.ts';
import type { AppState } from '#core/store/state.ts';
import { renderInApp } from '#testing/renderInApp.tsx';
import { messageAt } from '#testing/samples/chatPanel.ts';
import { MY_COMPANY_ID } from '#testing/samples/person.ts';
import { sampleTaskDetails, sampleTaskMember } from '#testing/samples/task.ts';
import TaskChatDrawer from './TaskChatDrawer.tsx';

vi.mock('#core/services/taskMessages.ts', () => ({ getTaskMessagesInitial: vi.fn() }));
vi.mock('#core/services/tasks.ts', () => ({
  getTaskQuick: vi.fn(),
  getTaskDetailsWithoutMessages: vi.fn(),
  setTaskSystemStatus: vi.fn(),
}));
vi.mock('#core/services/pinnedChats.ts', () => ({ getPinnedChats: async () => ({ success: true, pinned_chats: [] }) }));
vi.mock('#components/chat/panel/ChatPanel.tsx', () => ({
  ChatPanel({ tabs, taskData, onDueDateAction }: ChatPanelProps) {
    return (
      <>
        {tabs.map(({ roomType, name, messages, unreadCount }) => (
          <p key={roomType}>
            {name} {unreadCount}: {messages.map(({ message }) => message).join()}
          </p>
        ))}
        <p>Due {taskData?.due_date}</p>
        <button onClick={() => onDueDateAction!('change', '2026-02-01')}>Change</button>
      </>
    );
  },
}));

const page = {
  messages: [
    messageAt(1, { room_type: MY_COMPANY_ID }),
    messageAt(2, { room_type: 201 }),
    messageAt(3, { room_type: 0, type: 'system', is_due_date: true }),
  ],
  has_older: false,
  comments_count: 3,
  project_id: 'p1',
  due_date: null,
  owner_company_id: MY_COMPANY_ID,
  client_company_id: 201,
};
const details = sampleTaskDetails(
  { due_date: '2026-01-01' },
  {
    project: {
      owner_company_id: MY_COMPANY_ID,
      client_company_id: 201,
      owner_company_name: 'Northlight',
      client_name: 'Kestrel',
    },
    task_users: [sampleTaskMember()],
  },
);

beforeEach(() => {
  vi.spyOn(HTMLElement.prototype, 'clientWidth', 'get').mockReturnValue(1200);
  vi.spyOn(HTMLElement.prototype, 'clientHeight', 'get').mockReturnValue(800);
  vi.mocked(getTaskMessagesInitial).mockResolvedValue({ success: true, ...page });
  vi.mocked(getTaskQuick).mockResolvedValue({ success: true, ...details });
  vi.mocked(getTaskDetailsWithoutMessages).mockResolvedValue({
    success: true,
    ...details,
    task: { ...details.task, unread_by_room: { 201: 2 } },
  });
});

async function open(state?: Partial<AppState>) {
  const onClose = vi.fn();
  renderInApp(
    <TaskChatDrawer taskId="a1" taskInfo={undefined} position="standalone" initialRoom={undefined} onClose={onClose} />,
    { state },
  );
  await act(async () => undefined);
  return { onClose };
}
const texts = () => screen.getAllByText(/^(Northlight|Kestrel|Due)/).map(({ textContent }) => textContent);

test('a changed due date is told in place of the question about it', async () => {
  await open();
  screen.getByRole('dialog', { name: 'Fix the map' });
  expect(texts()).toEqual(['Northlight 0: Message 1,Message 3', 'Kestrel 2: Message 2,Message 3', 'Due 2026-01-01']);

  vi.mocked(setTaskSystemStatus).mockResolvedValueOnce({ success: false, message: 'The task is closed.' });
  fireEvent.click(screen.getByText('Change'));
  await screen.findByText('The task is closed.');
  expect(texts()).toHaveLength(3);

  vi.mocked(setTaskSystemStatus).mockResolvedValueOnce({ success: true, message: 'Mara moved the date.' });
  fireEvent.click(screen.getByText('Change'));
  await screen.findByText('Due 2026-02-01');
  const change = { id: 'a1', due_date: '2026-02-01', systemStatus: 'due-date-picker' };
  expect(setTaskSystemStatus).toHaveBeenLastCalledWith(change);
  expect(texts().slice(0, 2)).toEqual([
    'Northlight 0: Message 1,Mara moved the date.',
    'Kestrel 2: Message 2,Mara moved the date.',
  ]);
});

const NORTHLIGHT = { id: MY_COMPANY_ID, name: 'Northlight' };
const FJORD = { id: 102, name: 'Fjord & Fern' };
const ELSEWHERE = 'Or it is in another of your companies: change there and open the link again.';

test.each([
  [404, 'This task is no longer available.', false, [NORTHLIGHT], false],
  [404, 'This task is no longer available.', false, [NORTHLIGHT, FJORD], true],
  [403, "You don't have access to this task.", false, [NORTHLIGHT, FJORD], true],
  [401, "You don't have access to this task.", false, [], false],
  [500, "We couldn't load this task.", true, [NORTHLIGHT, FJORD], false],
])('a task that answers %i: %s', async (status, title, canRetry, my_companies, maybeElsewhere) => {
  vi.mocked(getTaskQuick).mockResolvedValue({ success: false, status });
  vi.mocked(getTaskDetailsWithoutMessages).mockResolvedValueOnce({ success: false, status });
  const { onClose } = await open({ my_companies });
  expect(screen.getByText(title).parentElement!.textContent.includes(ELSEWHERE)).toBe(maybeElsewhere);
  const retry = screen.queryByText('Try again');
  expect(retry !== null).toBe(canRetry);
  if (retry) {
    fireEvent.click(retry);
    await screen.findByText(/^Northlight/);
  } else {
    fireEvent.click(screen.getByText('Close'));
    expect(onClose).toHaveBeenCalledOnce();
  }
});
