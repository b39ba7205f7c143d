import { useEffect, useRef, useState } from 'react';
import { useSelect } from '#core/store/useAppContext.ts';
import { hasScreenKeyboard } from '#ui/keyboard/hasScreenKeyboard.ts';
import { isEditable } from '#ui/keyboard/isEditable.ts';
import { FailureNotice } from '#ui/loading/FailureNotice.tsx';
import { MaybeElsewhere } from '#ui/loading/MaybeElsewhere.tsx';
import { type ChatContext, ChatPanelContext } from '../chatContext.ts';
import { Composer, type ComposerHandle } from '../composer/Composer.tsx';
import type { Conversation } from '../conversation/conversation.ts';
import { MessageRow } from '../message/MessageRow.tsx';
import { EmojiRain } from '../rain/EmojiRain.tsx';
import { rainPlace } from '../rain/rainMemory.ts';
import { useEmojiRain } from '../rain/useEmojiRain.ts';
import type { ReadReceipts } from '../receipts/useReadReceipts.ts';
import { liveChatId } from '../typing/liveRoom.ts';
import { useTyping } from '../typing/useTyping.ts';
import type { ChatItem } from './chatItems.ts';
import type { ChatPanelProps } from './chatPanelProps.ts';
import { FollowBar } from './FollowBar.tsx';
import { MessageList, type MessageListHandle } from './MessageList.tsx';
import { MessagePlaceholders } from './MessagePlaceholders.tsx';
import { PanelFrame } from './PanelFrame.tsx';
import { PictureViewer } from './PictureViewer.tsx';
import { RoomTabs } from './RoomTabs.tsx';
import { useChatContext } from './useChatContext.ts';
import { useReading } from './useReading.ts';
import { useRoomItems } from './useRoomItems.ts';
import { useShownRoom } from './useShownRoom.ts';

interface ChatPanelViewProps extends ChatPanelProps, Pick<ChatContext, 'languages'> {
  readonly receipts: ReadReceipts;
}

/** A chat panel that asks the server for nothing by itself. */
export function ChatPanelView(props: ChatPanelViewProps) {
  const { entityType, entityId, conversation, tabs, receipts, taskData } = props;
  const { defaultRoom = 0, showTabs = true, taskMembershipReady = true, autoFocusInput = true } = props;
  const chat = `${entityType} ${entityId}`;
  const { isLoading, failure } = conversation;
  const viewerId = useSelect('userData', (user) => user?.companyUser.id) ?? 0;

  const [room, showRoom] = useShownRoom({ chat, rooms: tabs, asked: defaultRoom, isLoading });
  const { unread } = props;
  const reading = useReading({ chat, type: entityType, room, rooms: tabs, conversation, receipts, unread, viewerId });
  const around = { taskData, receipts: receipts.receipts, readUpTo: reading.upTo, viewerId };
  const { messages, items } = useRoomItems(room, around);
  const { typingUsers, ...typing } = useTyping(entityType, room && liveChatId(entityId, room.roomType));
  const { falling, rain, endRain } = useEmojiRain(
    rainPlace(entityType, entityId, room?.roomType, viewerId),
    messages,
    viewerId,
  );

  const composer = useRef<ComposerHandle>(null);
  const list = useRef<MessageListHandle>(null);
  const [picture, setPicture] = useState<string>();
  const context = useChatContext(props, {
    languages: props.languages,
    viewerId,
    composer,
    list,
    rain,
    openPicture: setPicture,
  });

  /** Who writes while reading further up sees where it went. */
  const send: Conversation['send'] = (draft, type) => {
    const sent = conversation.send(draft, type);
    list.current?.showLatest();
    return sent;
  };

  const focusSoon = (ms: number) =>
    setTimeout(() => {
      if (!hasScreenKeyboard()) composer.current?.focus();
    }, ms);
  const hasRoom = room !== undefined;
  const awaited = useRef<string>(undefined);
  useEffect(() => {
    if (!autoFocusInput) return;
    if (!hasRoom) return void (awaited.current = chat);
    if (awaited.current === chat && isEditable(document.activeElement)) return; // they write elsewhere by now
    const focusing = focusSoon(100);
    return () => clearTimeout(focusing);
  }, [autoFocusInput, chat, hasRoom]);

  return (
    <ChatPanelContext value={context}>
      <PanelFrame
        {...props}
        // What is dropped on a direct chat is sent at once, by the view around it.
        onFiles={
          room && !room.isClosed && entityType !== 'direct' ? (files) => composer.current?.addFiles(files) : undefined
        }
      >
        {props.headerContent && <div className="flex-none border-b border-line">{props.headerContent}</div>}
        {failure || !room ? (
          <div className="relative min-h-0 flex-1 overflow-y-auto p-4">
            {failure && (
              <FailureNotice onRetry={conversation.reload}>
                {failure.message}
                {failure.kind !== 'other' && !taskData?.deleted_at && <MaybeElsewhere lead="It may be" />}
              </FailureNotice>
            )}
            {failure && <UnsentMessages items={items} />}
            {isLoading && <MessagePlaceholders isLoading />}
          </div>
        ) : (
          <MessageList
            key={`${chat} ${room.roomType}`}
            handle={list}
            conversation={conversation}
            room={room}
            messages={messages}
            items={items}
            reading={reading}
            typingUsers={typingUsers}
          />
        )}
        {showTabs && room && tabs.length > 1 && (
          <RoomTabs
            {...props}
            rooms={tabs}
            shown={room}
            onChoose={(type) => {
              showRoom(type);
              focusSoon(50);
            }}
          />
        )}
        {entityType === 'task' && taskData && taskMembershipReady && !isLoading && (
          <FollowBar key={chat} task={taskData} viewerId={viewerId} onFollowTask={props.onFollowTask} />
        )}
        {room && <Composer {...props} handle={composer} rooms={tabs} room={room} typing={typing} send={send} />}
        {falling.length > 0 && <EmojiRain emojis={falling} onComplete={endRain} />}
      </PanelFrame>
      <PictureViewer messages={messages} open={picture} onOpen={setPicture} />
    </ChatPanelContext>
  );
}

/** What the person has written is there without the server, too. */
function UnsentMessages({ items }: { readonly items: readonly ChatItem[] }) {
  return items.map(
    (item) => item.kind === 'message' && item.message.delivery && <MessageRow key={item.id} {...item} startsGroup />,
  );
}
