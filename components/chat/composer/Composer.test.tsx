import { beforeEach, expect, test, vi } from 'vitest';
import { uploadFiles } from '#core/services/files.ts';
import { loadProjectTasks } from '#core/services/projects.ts';
import { unsentTexts } from '#core/session/unsentTexts.ts';
import { renderInApp } from '#testing/renderInApp.tsx';
import { people } from '#testing/samples/agency.ts';
import { sampleChat, sampleMessage } from '#testing/samples/chatPanel.ts';
import { sampleProject } from '#testing/samples/project.ts';
import { sampleProjectTasks } from '#testing/samples/projectTasks.ts';
import { sampleTask } from '#testing/samples/task.ts';
import { act, fireEvent, screen, waitFor } from '#testing/testingLibrary.ts';
import { ChatPanelContext } from '../chatContext.ts';
import type { ChatRoom } from '../chatRoom.ts';
import type { Conversation } from '../conversation/conversation.ts';
import { Composer, type ComposerHandle } from './Composer.tsx';

vi.mock('#core/services/files.ts', () => ({ uploadFiles: vi.fn() }));
vi.mock('#core/services/projects.ts', () => ({ loadProjectTasks: vi.fn() }));

const room: ChatRoom = { roomType: 101, name: 'Northlight', messages: [], users: [] };
const typing = { startTyping: vi.fn(), stopTyping: vi.fn() };
const send = vi.fn<Conversation['send']>(() => Promise.resolve(false));
const handle: { current: ComposerHandle | null } = { current: null };
let chats = 0;

beforeEach(() => {
  vi.clearAllMocks();
  chats++;
});

// The test's page lacks the command by which a browser types.
document.execCommand = (_command, _showsDialog, text = '') => {
  const input = document.activeElement as HTMLTextAreaElement & { _valueTracker: { setValue(text: string): void } };
  const before = input.value;
  input.setRangeText(text, input.selectionStart, input.selectionEnd, 'end');
  input._valueTracker.setValue(before); // else React would take the change for its own
  return fireEvent.input(input);
};

function open(rooms: readonly ChatRoom[] = [room], shown = room) {
  return renderInApp(
    <ChatPanelContext value={sampleChat({ entityId: chats })}>
      <Composer handle={handle} rooms={rooms} room={shown} typing={typing} send={send} />
    </ChatPanelContext>,
    { state: { company_users: people, projects: [sampleProject({ id: 'p1', acronym: 'KES' })] } },
  );
}

const field = () => screen.getByRole<HTMLTextAreaElement>('textbox', { name: 'Message Northlight...' });

test('what is typed outlives the chat until it is sent, which happens once', async () => {
  const first = open();
  const replyTo = sampleMessage();
  act(() => handle.current!.replyTo(replyTo));
  await first.user.type(field(), 'Yes, it is.');
  first.unmount();

  const { user } = open();
  expect(field().value).toBe('Yes, it is.');
  expect(screen.getByText('Replying to Theo Okafor')).toBeTruthy();
  fireEvent.keyDown(field(), { key: 'Enter', isComposing: true });
  expect(send).not.toHaveBeenCalled();
  await user.type(field(), '{Enter}{Enter}');
  expect(send.mock.calls).toEqual([[{ text: 'Yes, it is.', replyTo }, 101]]);
  expect(field().value).toBe('');
  expect(unsentTexts.now().has(`chat task ${chats} 101`)).toBe(false);
});

test('an answer to the team does not go to a client, and waits in the room of its message', async () => {
  const team = { ...room, messages: [sampleMessage()] };
  const client = { ...room, roomType: 201 };
  const inTeam = open([team, client], team);
  act(() => handle.current!.replyTo(sampleMessage()));
  inTeam.unmount();

  const { user, unmount } = open([team, client], client);
  await user.type(field(), 'Hello{Enter}');
  expect(send.mock.calls).toEqual([[{ text: 'Hello', replyTo: undefined }, 201]]);
  unmount();
  open([team, client], team);
  expect(screen.getByText('Replying to Theo Okafor')).toBeTruthy();
});

test('words and files for the team are never in the room of a client, nor is what was kept for the whole chat', async () => {
  const client = { ...room, roomType: 201 };
  unsentTexts.keep(`chat task ${chats}`, { text: 'From an earlier version' });
  const inClient = open([room, client], client);
  await act(() => unsentTexts.whenRead());
  expect(field().value).toBe('');
  inClient.unmount();

  const { container, user, unmount } = open([room, client]);
  await waitFor(() => expect(field().value).toBe('From an earlier version'));
  await user.upload(container.querySelector<HTMLInputElement>('input[type=file]')!, new File(['x'], 'rates.pdf'));
  expect(screen.getByTitle('rates.pdf')).toBeTruthy();
  unmount();

  const again = open([room, client], client);
  expect([field().value, screen.queryByTitle('rates.pdf')]).toEqual(['', null]);
  again.unmount();
  open([room, client]);
  expect([field().value, screen.queryByTitle('rates.pdf')]).toEqual(['From an earlier version', expect.anything()]);
});

test('after a failed upload all is still there, and only what failed goes again', async () => {
  vi.spyOn(console, 'error').mockImplementation(() => undefined);
  const stored = (name: string) => ({
    name,
    file_path: `/a/${name}`,
    filename: name,
    thumbnail_path: null,
    thumbnail: null,
    type: '',
  });
  const answers = [
    { success: false as const, status: 413, message: 'Up to 64 MB.' },
    { success: true as const, files: [stored('a.pdf')] },
    { success: false as const },
    { success: true as const, files: [stored('b.pdf')] },
  ];
  vi.mocked(uploadFiles).mockImplementation(async () => answers.shift()!);
  const { user, container } = open();
  const files = ['a.pdf', 'b.pdf'].map((name) => new File(['x'], name));
  await user.upload(container.querySelector<HTMLInputElement>('input[type=file]')!, files);
  for (const [typed, told] of [
    ['Both{Enter}', 'Up to 64 MB.'],
    ['{Enter}', "Couldn't upload that file. Try again or drag a different one in."],
  ] as const) {
    await user.type(field(), typed);
    expect(await screen.findByText(told)).toBeTruthy();
    expect(send).not.toHaveBeenCalled();
    expect(field().value).toBe('Both');
  }
  await user.type(field(), '{Enter}');
  await waitFor(() => expect(send).toHaveBeenCalledTimes(2));
  expect(vi.mocked(uploadFiles).mock.calls.map(([sent]) => Array.from(sent, ({ name }) => name))).toEqual([
    ['a.pdf', 'b.pdf'],
    ['a.pdf'],
    ['b.pdf'],
    ['b.pdf'],
  ]);
  expect(send.mock.calls.map(([{ text, attachments }]) => [text, attachments![0]!.url])).toEqual([
    ['Both', expect.stringMatching(/files\/a\/a\.pdf$/)],
    ['b.pdf', expect.stringMatching(/files\/a\/b\.pdf$/)],
  ]);
  expect(screen.queryByRole('list', { name: 'Attached files' })).toBeNull();
});

test('what is typed while a file is on its way is the next message', async () => {
  let answer: (uploaded: Awaited<ReturnType<typeof uploadFiles>>) => void = () => undefined;
  vi.mocked(uploadFiles).mockReturnValue(new Promise((resolve) => void (answer = resolve)));
  const { user, container } = open();
  await user.upload(container.querySelector<HTMLInputElement>('input[type=file]')!, new File(['x'], 'a.pdf'));
  await user.type(field(), 'Here it is{Enter}');
  await waitFor(() => expect(uploadFiles).toHaveBeenCalled());
  await user.keyboard(' And now{Enter}');
  expect(send).not.toHaveBeenCalled();
  const stored = { name: 'a.pdf', file_path: 'a', filename: 'a', thumbnail_path: null, thumbnail: null, type: '' };
  await act(async () => answer({ success: true, files: [stored] }));
  await waitFor(() => expect(field().value).toBe('And now'));
  await user.keyboard('{Enter}');
  expect(send.mock.calls.map(([{ text, attachments }]) => [text, attachments?.length])).toEqual([
    ['Here it is', 1],
    ['And now', undefined],
  ]);
});

test('a file that is stored nowhere stays, while the text and the others go', async () => {
  const other = { name: 'b.pdf', file_path: 'b', filename: 'b', thumbnail_path: null, thumbnail: null, type: '' };
  vi.mocked(uploadFiles).mockResolvedValue({ success: true, files: [undefined, other] });
  const { user, container } = open();
  const files = ['a.pdf', 'b.pdf'].map((name) => new File(['x'], name));
  await user.upload(container.querySelector<HTMLInputElement>('input[type=file]')!, files);
  act(() => handle.current!.replyTo(sampleMessage()));
  await user.type(field(), 'Both{Enter}');
  expect(await screen.findByText("One file couldn't be attached — upload server returned no path.")).toBeTruthy();
  expect(send.mock.calls.map(([{ text, attachments }]) => [text, attachments?.length])).toEqual([['Both', 1]]);
  expect(field().value).toBe('');
  expect(screen.getByText('Replying to Theo Okafor')).toBeTruthy();
  expect(screen.getByRole('button', { name: 'Remove a.pdf' })).toBeTruthy();
  expect(screen.queryByRole('button', { name: 'Remove b.pdf' })).toBeNull();
});

test('names people, projects and tasks', async () => {
  const task = sampleTask({ id: 't1', title: 'Fix [urgent] pins' });
  vi.mocked(loadProjectTasks).mockResolvedValue({ success: true, ...sampleProjectTasks([task]) });
  const { user } = open();
  await user.type(field(), '@the');
  await user.keyboard('{Enter}');
  expect(field().value).toBe('@Theo Okafor ');
  await user.keyboard('see :ke{Enter}');
  const search = await screen.findByRole('combobox', { name: /^Search tasks/ });
  await screen.findByText('Fix [urgent] pins');
  await waitFor(() => expect(document.activeElement).toBe(search));
  await user.keyboard('{ArrowDown}{Enter}');
  expect(field().value).toBe('@Theo Okafor see [#t1:Fix (urgent) pins] ');

  await user.keyboard('{Enter}');
  expect(send.mock.calls.map(([{ text }]) => text)).toEqual(['@Theo Okafor see [#t1:Fix (urgent) pins]']);
});

test('the search for a task takes no words, whatever ends it', async () => {
  vi.mocked(loadProjectTasks).mockResolvedValue({ success: true, ...sampleProjectTasks([]) });
  const { user, unmount } = open();
  const inSearch = () =>
    waitFor(() => expect(document.activeElement).toBe(screen.getByRole('combobox', { name: /^Search tasks/ })));
  await user.type(field(), 'KES:');
  await inSearch();
  await user.keyboard(' looks good{Escape}');
  expect(field().value).toBe('KES: looks good');
  expect(document.activeElement).toBe(field());

  await user.keyboard('{Shift>}{Enter}{/Shift}KES:');
  await inSearch();
  await user.keyboard(' closed on');
  unmount();
  await open().user.type(field(), ' Monday @nobody{Enter}');
  expect(send.mock.calls[0]![0].text).toBe('KES: looks good\nKES: closed on Monday @nobody');

  await user.type(field(), 'KES:');
  await inSearch();
  await user.keyboard(' closed on Monday{Enter}');
  expect(field().value).toBe('[#KES] closed on Monday ');
});
