import { act, fireEvent, screen, within } from '@testing-library/react';
import { beforeEach, expect, test, vi } from 'vitest';
import { CHAT_KINDS } from '#components/chat/conversation/chatKinds.ts';
import type { ChatPanelProps } from '#components/chat/panel/chatPanelProps.ts';
import { usePageEvent } from '#core/navigation/pageEvents.ts';
import { addMembersToChat, getDirectChats, getDirectChatUsers } from '#core/services/directChats.ts';
import { uploadFiles } from '#core/services/files.ts';
import { startSession } from '#core/session/session.ts';
import { renderInApp } from '#testing/renderInApp.tsx';
import { people } from '#testing/samples/agency.ts';
import { sampleMessage } from '#testing/samples/chatPanel.ts';
import { ME, sampleUserData } from '#testing/samples/person.ts';
import DirectChatModal from './DirectChatModal.tsx';

vi.mock('#core/services/directChats.ts');
vi.mock('#core/services/files.ts');
vi.mock('#components/chat/panel/ChatPanel.tsx', () => ({
  ChatPanel: ({ conversation, tabs }: ChatPanelProps) => (
    <>
      {tabs[0]!.messages.map(({ id, message }) => (
        <p key={id}>{message}</p>
      ))}
      <input aria-label="Message" onChange={({ target }) => void conversation.send({ text: target.value }, 0)} />
    </>
  ),
}));

const [, priya, theo] = people;
const updated = vi.fn();
function Page() {
  usePageEvent('chatUpdated', ({ id }) => updated(id));
  return <DirectChatModal chatId={5} chatInfo={INFO} onClose={updated} />;
}
const INFO = { id: 5, chat_type: 'direct', participants: [{ ...priya!, avatar: null }] } as const;

beforeEach(() => {
  startSession(sampleUserData());
  updated.mockReset();
  vi.mocked(getDirectChats).mockResolvedValue({ success: true, chats: [] });
  vi.mocked(getDirectChatUsers).mockResolvedValue({ success: true, users: [priya!, theo!] });
  vi.spyOn(CHAT_KINDS.direct, 'load').mockResolvedValue({ success: true, messages: [] });
  vi.spyOn(CHAT_KINDS.direct, 'send').mockImplementation((_, { id, text: message, attachments }) =>
    Promise.resolve({
      success: true,
      stored: sampleMessage({ id: `${id}!`, message, attachments, company_user_id: ME }),
    }),
  );
});

async function open() {
  renderInApp(<Page />, { state: { company_users: people } });
  await vi.waitFor(() => expect(getDirectChatUsers).toHaveBeenCalled());
  return screen.getByRole('dialog', { name: priya!.name });
}

test('who is mentioned and cannot read it is asked into a new group, which is made once', async () => {
  await open();
  fireEvent.change(screen.getByLabelText('Message'), { target: { value: `@${theo!.name}: see above` } });
  const prompt = await screen.findByRole('dialog', { name: 'Add to Chat?' });
  expect(prompt.textContent).toContain(`You mentioned ${theo!.name} who isn't in this chat.`);
  const create = within(prompt).getByText('Create Group');

  vi.mocked(addMembersToChat).mockResolvedValueOnce({ success: false, aborted: true });
  fireEvent.click(create);
  await screen.findByText('Failed to add members. Please try again.');
  const member = ({ id, name }: { id: number; name: string }) => ({
    company_user_id: id,
    company_user: { resolved_name: name, name, color: null, user: { name, image_url: null } },
  });
  const made = {
    id: 9,
    type: 'group',
    name: null,
    display_name: '',
    active_members: [people[0]!, priya!, theo!].map(member),
    last_message: null,
    created_at: new Date().toISOString(),
    updated_at: '',
    unread_count: 0,
  } as const;
  vi.mocked(getDirectChats).mockResolvedValueOnce({ success: true, chats: [made] });
  await act(async () => fireEvent.click(create));
  await vi.waitFor(() => expect(updated.mock.calls).toEqual([[9]]));
  expect(addMembersToChat).toHaveBeenCalledOnce();
  expect(screen.queryByRole('dialog', { name: 'Add to Chat?' })).toBeNull();
});

test('each dropped file is a message; one that could not be stored holds back no other', async () => {
  const chat = await open();
  const file = (name: string) => new File([name], name);
  const stored = (name: string) => ({
    file_path: `a/${name}`,
    name,
    filename: name,
    type: '',
    thumbnail: null,
    thumbnail_path: null,
  });
  vi.mocked(uploadFiles).mockResolvedValue({ success: true, files: [stored('a.txt'), undefined, stored('c.txt')] });
  const files = ['a.txt', 'b.txt', 'c.txt'].map(file);
  fireEvent.drop(within(chat).getByLabelText('Message'), { dataTransfer: { types: ['Files'], items: [], files } });
  await screen.findByText("One file couldn't be attached — upload server returned no path.");
  await screen.findByText('c.txt');
  expect(vi.mocked(CHAT_KINDS.direct.send).mock.calls.map(([, { text }]) => text)).toEqual(['a.txt', 'c.txt']);
});
