/*
 * Opens the task modal in a rendered app and checks its layout, its chat, the mark for unseen
 * tasks, the offer of a commitment and what is shown when the task can't be loaded. The services
 * and the chat panel are mocked: the tests set the answers, and read the chat's props or call them
 * as the panel would. beforeEach sets up a wide window and an unseen task, and a test changes only
 * what it is about, before it calls open.
 */
import { act, fireEvent, screen } from '@testing-library/react';
import { beforeEach, expect, test, vi } from 'vitest';
import type { RichChatPanelProps, RichRoom } from '#components/chat/richText/richChatProps.ts';
import { getTaskMessagesInitial, markTaskSeen, sendTaskMessage } from '#core/services/taskMessages.ts';
import { getTaskDetailsWithoutMessages, getTaskQuick, updateTask } from '#core/services/tasks.ts';
import { unsentTexts } from '#core/session/unsentTexts.ts';
import { renderInApp } from '#testing/renderInApp.tsx';
import { messageAt, sampleMessage } from '#testing/samples/chatPanel.ts';
import { ME, MY_COMPANY_ID, sampleUserData } from '#testing/samples/person.ts';
import { sampleTask, sampleTaskDetails } from '#testing/samples/task.ts';
import { EditTaskModal } from './EditTaskModal.tsx';
import type { CommitmentComposerProps } from './TaskCommitment.tsx';

// Puts fixed settings in place of the real ones. The message test below relies on the id 'support'
// to get a task of the support project.
vi.mock('#core/settings.ts', () => ({
  settings: { API_BASE: '', WEB_BASE: '', CHAT_FILES_BASE: '', SUPPORT_PROJECT_ID: 'support', OPERATOR_USER_IDS: [] },
}));
vi.mock('#core/services/taskMessages.ts', () => ({
  getTaskMessagesInitial: vi.fn(),
  sendTaskMessage: vi.fn(),
  markTaskSeen: vi.fn(),
}));
vi.mock('#core/services/tasks.ts', () => ({
  getTaskQuick: vi.fn(),
  getTaskDetailsWithoutMessages: vi.fn(),
  updateTask: vi.fn(),
}));

/** What the chat was last given. */
let chat: RichChatPanelProps;
// Stands in for the real panel and keeps its latest props, so that a test can call the handlers
// directly and see what the modal passes down after an update.
vi.mock('#components/chat/richText/RichChatPanel.tsx', () => ({
  RichChatPanel(props: RichChatPanelProps) {
    chat = props;
    return <p>The chat</p>;
  },
}));

/**
 * The test DOM does no layout and would report a size of 0, so the size is given to every element
 * through the prototype.
 */
function setSize(width: number, height: number) {
  vi.spyOn(HTMLElement.prototype, 'clientWidth', 'get').mockReturnValue(width);
  vi.spyOn(HTMLElement.prototype, 'clientHeight', 'get').mockReturnValue(height);
}
/**
 * The quick answer and the full one carry the same task, so it makes no difference which arrives
 * first.
 */
const answerWith = (...details: Parameters<typeof sampleTaskDetails>) => {
  const answer = { success: true, ...sampleTaskDetails(...details) } as const;
  vi.mocked(getTaskQuick).mockResolvedValue(answer);
  vi.mocked(getTaskDetailsWithoutMessages).mockResolvedValue(answer);
};

beforeEach(() => {
  setSize(1200, 800);
  answerWith({ is_unseen: true });
  // Reset before each test, because one of them counts the calls exactly.
  vi.mocked(markTaskSeen).mockReset().mockResolvedValue({ success: true });
  // One message in the own company's room and one in room 201, so neither belongs to the room −1
  // that the message test writes to.
  vi.mocked(getTaskMessagesInitial).mockResolvedValue({
    success: true,
    messages: [messageAt(1, { room_type: MY_COMPANY_ID }), messageAt(2, { room_type: 201 })],
    has_older: false,
    comments_count: 2,
    project_id: null,
    due_date: null,
    owner_company_id: MY_COMPANY_ID,
    client_company_id: null,
  });
});

/**
 * The empty act lets the mocked answers arrive and the modal render them before a test looks at
 * it.
 */
async function open() {
  const onClose = vi.fn();
  const app = renderInApp(<EditTaskModal openTaskId="a1" onClose={onClose} />, { state: { tasks: [sampleTask()] } });
  await act(async () => undefined);
  return { ...app, onClose };
}
/**
 * A pair, details first and chat second: [true, false] means that only the details are on screen.
 */
const shown = () => [screen.queryByText('Estimate(hrs)') !== null, screen.queryByText('The chat') !== null];

// The first size is narrow; the second is wider but low, and has to lead to tabs as well.
test.each([
  [390, 800],
  [720, 450],
])('details and chat stand side by side where there is room, else, at %i by %i, behind two tabs', async (...size) => {
  const { unmount } = await open();
  expect(shown()).toEqual([true, true]);
  expect(screen.queryByRole('tab', { name: 'Message' })).toBeNull();
  // The first modal has to go before the second is opened, or its details and chat would still be
  // found.
  unmount();

  setSize(...size);
  await open();
  expect(shown()).toEqual([true, false]);
  fireEvent.click(screen.getByRole('tab', { name: 'Message' }));
  expect(shown()).toEqual([false, true]);
});

// An empty status must not keep the header, with its title field, from being drawn.
test('a task without a status has its header', async () => {
  answerWith({ status: '' });
  await open();
  expect(screen.getByLabelText('Title')).toBeTruthy();
});

// Both sides are checked: the server is told once, and the task in the store loses its mark
// without being loaded again.
test('an opened task is not new any more', async () => {
  const { store } = await open();
  expect(markTaskSeen).toHaveBeenCalledExactlyOnceWith('a1', 0);
  expect(store.now().tasks[0]!.is_unseen).toBe(false);
});

// Role and feature are both needed: an admin without the feature gets no button, nor does a guest
// who has it.
test.each([
  ['admin', ['commitments'], true],
  ['admin', [], false],
  ['guest_user', ['commitments'], false],
] as const)(
  '%s with the features %j writes a commitment about the task: %s',
  async (role, allowedFeatures, isOffered) => {
    answerWith({ title: 'Map' });
    // Has the shape of a lazily loaded module. The stub shows the name of the task it is given,
    // and a click on it closes the composer, so one button proves both.
    const composer = async () => ({
      default: ({ about, onClose }: CommitmentComposerProps) => <button onClick={onClose}>{about.taskName}</button>,
    });
    const { user } = renderInApp(<EditTaskModal openTaskId="a1" onClose={vi.fn()} commitmentComposer={composer} />, {
      state: { tasks: [sampleTask()], userData: sampleUserData({ role }), allowedFeatures },
    });
    await act(async () => undefined);
    const button = screen.queryByRole('button', { name: 'New commitment' });
    expect(button !== null).toBe(isOffered);
    // In the rows without an offer the missing button is the whole check.
    if (!button) return;
    await user.click(button);
    await user.click(await screen.findByRole('button', { name: 'Map' }));
    expect(screen.queryByRole('button', { name: 'Map' })).toBeNull();
  },
);

// A task of the support project opens on the room 'ticket'. The text sent there must go out as
// room type −1 with is_support 1, and under the id that the chat chose.
test('a message goes to its room, and its files to the task', async () => {
  answerWith({ project_id: 'support' });
  const stored = sampleMessage({ id: 'm9', room_type: -1 });
  vi.mocked(sendTaskMessage).mockResolvedValue({ success: true, message: stored });
  vi.mocked(updateTask).mockImplementation(async () => ({ success: true, task: sampleTask() }));
  await open();
  expect(chat.tabs!.map(({ name }: RichRoom) => name)).toEqual(['Internal', 'Ticket']);
  expect(chat.chatRoom).toBe('ticket');

  await act(() => chat.onCreateTextMessage('<p>Hi</p>', [], 'ticket', 'm9'));
  const sent = { id: 'm9', message: '<p>Hi</p>', task_id: 'a1', room_type: -1, is_support: 1, company_user_id: ME };
  expect(sendTaskMessage).toHaveBeenLastCalledWith(expect.objectContaining(sent));
  // The tab holds the new message alone, since the two loaded ones belong to other rooms.
  expect(chat.tabs![1]!.messages).toEqual([expect.objectContaining({ id: 'm9' })]);

  const file = { type: 'image/png', file_path: 'plan.png', thumbnail_path: null, name: 'plan.png', preview: null };
  // Files take another way than text: they are added as attachments by an update of the task.
  await act(async () => void chat.onUploadFiles!([file]));
  expect(updateTask).toHaveBeenLastCalledWith({ id: 'a1', attachments: [expect.objectContaining(file)] });
});

// Both requests fail, so what the modal shows can come only from the texts kept on this machine.
test('a task that is gone still shows what was written on it', async () => {
  vi.mocked(getTaskQuick).mockResolvedValue({ success: false, status: 404 });
  vi.mocked(getTaskDetailsWithoutMessages).mockResolvedValue({ success: false, status: 404 });
  // The detail is kept as HTML and must be shown without its tags, whereas the chat text is shown
  // as it stands, with its "<".
  unsentTexts.keep('task a1 detail', { text: '<p>A long text</p>', from: '' });
  unsentTexts.keep('chat task a1', { text: 'x < y' });
  // Belongs to another task and must not turn up here.
  unsentTexts.keep('chat task a2', { text: 'Elsewhere' });
  const { onClose } = await open();
  screen.getByText('Not saved: “A long text”');
  screen.getByText('Not sent: “x < y”');
  expect(screen.queryByText(/Elsewhere/)).toBeNull();
  fireEvent.click(screen.getByText('Close'));
  expect(onClose).toHaveBeenCalledOnce();
});
