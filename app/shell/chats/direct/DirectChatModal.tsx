import { UserPlus } from 'lucide-react';
import { useContext, useMemo, useState } from 'react';
import { ChatPanel } from '#components/chat/panel/ChatPanel.tsx';
import { useUnreadByRoom } from '#components/chat/rooms/useUnreadByRoom.ts';
import type { Id } from '#core/lib/sameId.ts';
import type { ChatEntry } from '#core/records/chatEntry.ts';
import { StoreContext } from '#core/store/useAppContext.ts';
import { IconButton } from '#ui/forms/IconButton.tsx';
import { useTypingPause } from '#ui/hooks/useTypingPause.ts';
import { HoverTooltip } from '#ui/overlay/HoverTooltip.tsx';
import { ChatFrame } from '../frame/ChatFrame.tsx';
import { AddPeopleModal } from './AddPeopleModal.tsx';
import { AddToGroupModal } from './AddToGroupModal.tsx';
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

/** What is open over the messages: who is in the chat, or the steps that bring more people in. */
type Open =
  | { readonly step: 'members' | 'pick' }
  | { readonly step: 'mentioned' | 'history'; readonly people: readonly Pick<ChatMemberPerson, 'id' | 'name'>[] };

/** What two people or a group write to each other, beside the list of chats. */
export default function DirectChatModal({ chatId, chatInfo, onClose }: DirectChatModalProps) {
  const store = useContext(StoreContext)!;
  const chat = useDirectChat(chatId, chatInfo);
  const unread = useUnreadByRoom('direct', chatId);
  const { conversation, members, isGroup, name, directory, people, setDetails } = chat;
  const [open, setOpen] = useState<Open>();
  const close = () => setOpen(undefined);
  const canAsk = useTypingPause(open?.step === 'mentioned'); // the next message may be on its way into the field

  const addMembers = useAddMembers(Number(chatId), isGroup, members, (changed, line) => {
    setDetails(changed);
    if (line) conversation.add(line);
  });
  const add = async (added: readonly Pick<ChatMemberPerson, 'id' | 'name'>[], withHistory: boolean) => {
    if (await addMembers(added, withHistory)) close();
  };
  /** Only a group has a history that newcomers may read. */
  const next = async (added: readonly Pick<ChatMemberPerson, 'id' | 'name'>[]) => {
    if (isGroup) setOpen({ step: 'history', people: added });
    else await add(added, false);
  };

  const asking = useMemo(() => {
    const ask = (text: string) => {
      const outsiders = findOutsiders(text, people, members);
      if (outsiders.length > 0) setOpen({ step: 'mentioned', people: outsiders });
    };
    return {
      ...conversation,
      async send(...[draft, room]: Parameters<typeof conversation.send>) {
        const isSent = await conversation.send(draft, room);
        if (isSent) ask(draft.text);
        return isSent;
      },
      async resend(id: string) {
        const unsent = conversation.messages.get('0')?.find((message) => message.id === id);
        const isSent = await conversation.resend(id);
        if (isSent && unsent) ask(unsent.message);
        return isSent;
      },
    };
  }, [conversation, people, members]);

  return (
    <ChatFrame
      name={name}
      position="attached"
      onClose={onClose}
      head={
        <>
          <HoverTooltip text="Click to see members" className="-ml-2 flex min-w-0">
            <button
              type="button"
              className="tlm-btn btn-ghost h-10 min-w-0 justify-start gap-2 px-2 text-left"
              aria-expanded={open?.step === 'members'}
              onClick={() => setOpen(open?.step === 'members' ? undefined : { step: 'members' })}
            >
              <ChatPicture others={chat.others} isGroup={isGroup} />
              <span className="min-w-0">
                <h2 className="truncate text-14 font-semibold text-ink">{name}</h2>
                {isGroup && <span className="block text-11 font-normal text-ink-3">{members.length} members</span>}
              </span>
            </button>
          </HoverTooltip>
          <span className="flex-1" />
          <IconButton Icon={UserPlus} label="Add people" onClick={() => setOpen({ step: 'pick' })} />
        </>
      }
    >
      <DropArea send={conversation.send}>
        {open?.step === 'members' && <MembersList members={members} viewerId={chat.viewerId} onClose={close} />}
        <ChatPanel
          entityType="direct"
          entityId={chatId}
          conversation={asking}
          tabs={chat.tabs}
          unread={unread}
          showTabs={false}
          mentionableUsers={people}
          onTaskClick={(taskId) => store.openView('task', taskId, 'standalone', { origin: 'chats' })}
        />
      </DropArea>
      {open?.step === 'pick' && (
        <AddPeopleModal isGroup={isGroup} people={chat.candidates} request={directory} onPick={next} onClose={close} />
      )}
      {open?.step === 'history' && (
        <AddToGroupModal people={open.people} onAdd={(withHistory) => add(open.people, withHistory)} onClose={close} />
      )}
      {canAsk && open?.step === 'mentioned' && (
        <MentionPrompt people={open.people} isGroup={isGroup} onAdd={() => next(open.people)} onClose={close} />
      )}
    </ChatFrame>
  );
}
