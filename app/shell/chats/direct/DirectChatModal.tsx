import { UserPlus } from 'lucide-react';
import { useContext, useMemo, useState } from 'react';
import { ChatPanel } from '#components/chat/panel/ChatPanel.tsx';
import type { Id } from '#core/lib/sameId.ts';
import type { ChatEntry } from '#core/records/chatEntry.ts';
import { StoreContext } from '#core/store/useAppContext.ts';
import { IconButton } from '#ui/forms/IconButton.tsx';
import { ChatFrame } from '../frame/ChatFrame.tsx';
import { AddPeopleModal } from './AddPeopleModal.tsx';
import { ChatPicture } from './ChatPicture.tsx';
import { DropArea } from './DropArea.tsx';
import { findOutsiders } from './findOutsiders.ts';
import { MembersList } from './MembersList.tsx';
import { MentionPrompt } from './MentionPrompt.tsx';
import { useAddMembers } from './useAddMembers.ts';
import { type ChatMemberPerson, useDirectChat } from './useDirectChat.ts';

interface DirectChatModalProps {
  readonly chatId: Id;
  /** The chat as the list has it; none until the list is loaded. */
  readonly chatInfo: ChatEntry | undefined;
  readonly onClose: () => void;
}

/** What two people or a group write to each other, beside the list of chats. */
export default function DirectChatModal({ chatId, chatInfo, onClose }: DirectChatModalProps) {
  const store = useContext(StoreContext)!;
  const chat = useDirectChat(chatId, chatInfo);
  const { conversation, members, others, isGroup, name, tabs, directory, people, setDetails } = chat;
  const [open, setOpen] = useState<'members' | 'add' | undefined>();
  const [outsiders, setOutsiders] = useState<readonly ChatMemberPerson[]>([]);
  const add = useAddMembers(Number(chatId), isGroup, members, (changed, line) => {
    setDetails(changed);
    if (line) conversation.add(line);
  });

  const { send, resend, messages } = conversation;
  const asking = useMemo(() => {
    const ask = (text: string, wasSent: boolean) => {
      const found = wasSent ? findOutsiders(text, people, members) : [];
      if (found.length > 0) setOutsiders(found);
      return wasSent;
    };
    return {
      ...conversation,
      send: async (...sent: Parameters<typeof send>) => ask(sent[0].text, await send(...sent)),
      resend: async (id: string) => {
        const text = messages.get('0')?.find((message) => message.id === id)?.message ?? '';
        return ask(text, await resend(id));
      },
    };
  }, [conversation, send, resend, messages, people, members]);

  return (
    <ChatFrame
      name={name}
      position="attached"
      onClose={onClose}
      head={
        <>
          <button
            type="button"
            className="tlm-btn btn-ghost -ml-2 h-10 min-w-0 flex-initial justify-start gap-2 px-2 text-left"
            title="Click to see members"
            aria-expanded={open === 'members'}
            onClick={() => setOpen(open === 'members' ? undefined : 'members')}
          >
            <ChatPicture others={others} isGroup={isGroup} />
            <span className="min-w-0">
              <h2 className="truncate text-14 font-semibold text-ink">{name}</h2>
              {isGroup && <span className="block text-11 font-normal text-ink-3">{members.length} members</span>}
            </span>
          </button>
          <span className="flex-1" />
          <IconButton Icon={UserPlus} label="Add people" onClick={() => setOpen('add')} />
        </>
      }
    >
      <DropArea send={send}>
        {open === 'members' && (
          <MembersList members={members} viewerId={chat.viewerId} onClose={() => setOpen(undefined)} />
        )}
        <ChatPanel
          entityType="direct"
          entityId={chatId}
          conversation={asking}
          tabs={tabs}
          showTabs={false}
          mentionableUsers={people}
          onTaskClick={(taskId) => store.openView('task', taskId, 'standalone', { origin: 'chats' })}
        />
      </DropArea>
      <AddPeopleModal
        isOpen={open === 'add'}
        isGroup={isGroup}
        directory={directory}
        members={members}
        onAdd={add}
        onClose={() => setOpen(undefined)}
      />
      {outsiders.length > 0 && (
        <MentionPrompt
          people={outsiders}
          isGroup={isGroup}
          onClose={() => setOutsiders([])}
          onAdd={() => {
            setOutsiders([]);
            void add(outsiders, false);
          }}
        />
      )}
    </ChatFrame>
  );
}
