/*
 * Joins a chat whose messages belong to the surrounding view to the message list, tabs and
 * composer. The rooms come from the props, the one on show gets its messages from
 * `useShownMessages`, and the view's callbacks are wrapped into a `Conversation` that the list and
 * rows use. Changes therefore go from a row through the conversation to the view, and come back as
 * new props. The list and the composer are steered through refs: dropped files go to the composer,
 * and a sent message makes the list show its latest.
 */
import { useMemo, useRef, useState } from 'react';
import { DropHint } from '#components/files/upload/DropHint.tsx';
import { useFileDrop } from '#components/files/upload/useFileDrop.ts';
import { sameId } from '#core/lib/sameId.ts';
import type { RoomId } from '#core/records/chat.ts';
import { useSelect } from '#core/store/useAppContext.ts';
import { useSteadyCallback } from '#ui/hooks/useSteadyCallback.ts';
import { hasScreenKeyboard } from '#ui/keyboard/hasScreenKeyboard.ts';
import { ChatPanelContext } from '../chatContext.ts';
import type { ChatRoom, ShownMessage } from '../chatRoom.ts';
import type { Conversation } from '../conversation/conversation.ts';
import { tellFailure } from '../conversation/tellFailure.ts';
import { FollowBar } from '../panel/FollowBar.tsx';
import { MessageList, type MessageListHandle } from '../panel/MessageList.tsx';
import { PanelFrame } from '../panel/PanelFrame.tsx';
import { PictureViewer } from '../panel/PictureViewer.tsx';
import { RoomTabs } from '../panel/RoomTabs.tsx';
import { useChatContext } from '../panel/useChatContext.ts';
import { useReading } from '../panel/useReading.ts';
import { useRoomItems } from '../panel/useRoomItems.ts';
import { liveChatId } from '../typing/liveRoom.ts';
import { useTyping } from '../typing/useTyping.ts';
import { liftPictures } from './pictures.ts';
import { RichChatContext } from './richChatContext.ts';
import type { Outcome, RichChatPanelProps } from './richChatProps.ts';
import { RichComposer, type RichComposerHandle } from './RichComposer.tsx';
import { RichMessageRow } from './RichMessageRow.tsx';
import { roomsOf, seesAllRooms } from './richRooms.ts';
import { RoomUsers } from './RoomUsers.tsx';
import { useDueDateQuestion } from './useDueDateQuestion.ts';
import { useRoomDots } from './useRoomDots.ts';
import { useShownMessages } from './useShownMessages.ts';

/**
 * The panel passes no receipts on. Being made once, this object and its function stay the same on
 * every render.
 */
const NO_RECEIPTS = { receipts: undefined, isLoading: false, lastSeenId: undefined, markAsSeen: () => undefined };
const ENGLISH = { own: 'en', company: 'en' };
const VIEWED = ['image', 'video', 'file'] as const;
const nothing = () => undefined;
/**
 * For what this chat cannot do: the caller gets the same `false` as after a failure.
 */
const never = () => Promise.resolve(false);

/**
 * Turns the answer of a callback into yes or no. A callback that returns nothing counts as having
 * worked, and so does one that isn't there; only `false` or an object without success counts as
 * failed, and just the object is passed to `tellFailure`.
 */
function hasWorked(outcome: Outcome, failure: string): boolean {
  if (typeof outcome !== 'object') return outcome !== false;
  return outcome.success || tellFailure(outcome, failure);
}

/** A chat of formatted messages. The view around it has them, and makes every change. */
export function RichChatPanel(props: RichChatPanelProps) {
  // Another chat gets a new key and so a fresh component. Without it the open picture and a
  // running load of older messages would carry over from the last chat.
  return <OpenRichChat key={`${props.chatType} ${props.taskId}`} {...props} />;
}

function OpenRichChat(props: RichChatPanelProps) {
  const { chatType = 'task', taskId, chatRoom, setChatRoom, taskData, setTaskData, assigned } = props;
  const { fetchLoading = false, hasMore = false, onLoadMore, updateMessage, deleteMessage } = props;
  const viewer = useSelect('userData', (user) => user);
  const viewerId = viewer?.companyUser.id ?? 0;
  const projectUsers = useSelect('projectUsers', (users) => users);

  const given = roomsOf(props);
  // A `chatRoom` that matches no room falls back to the first, so `roomsOf` has to give at least
  // one.
  const current = given.find(({ id }) => sameId(id, chatRoom)) ?? given[0]!;
  const { isAsked, onDueDateAction } = useDueDateQuestion(props, current.id, viewerId);
  const messages = useShownMessages(chatType, taskId, current, isAsked);
  // Only the room on show gets the worked-out messages; the others keep those they were given.
  const rooms = given.map(({ id, ...room }): ChatRoom => ({
    ...room,
    roomType: id,
    ...(id === current.id && { messages }),
  }));
  // `rooms` is mapped from `given` in the same order, so the index of one fits the other.
  const room = rooms[given.indexOf(current)]!;
  const hasTabs = rooms.length > 1 && seesAllRooms(props, viewer, projectUsers);
  const dots = useRoomDots(rooms, room, fetchLoading, viewerId);
  // Who is typing goes to the list; the rest, for telling others that this person types, goes to
  // the composer.
  const { typingUsers, ...typing } = useTyping(chatType, liveChatId(taskId, room.roomType));

  const list = useRef<MessageListHandle>(null);
  const composer = useRef<RichComposerHandle>(null);
  const [picture, setPicture] = useState<string>();
  const { isDraggedOver, dropProps } = useFileDrop((files) => composer.current!.addFiles(files));

  /** Hands over the message itself, as the view around has it. */
  const change = async (
    id: ShownMessage['id'],
    save: ((message: ShownMessage) => Promise<Outcome> | void) | undefined,
    failure: string,
  ) => {
    // Looks through all rooms in `given`, not `rooms`, whose messages for the room on show have
    // been worked over. If the id isn't found, `save` isn't called and the change counts as
    // worked.
    const message = given.flatMap((each) => each.messages).find((each) => sameId(each.id, id));
    return hasWorked(message && (await save?.(message)), failure);
  };
  // The view gets the whole message with its text replaced, not just the new text.
  const edit = useSteadyCallback((id: ShownMessage['id'], text: string) =>
    change(id, (message) => updateMessage?.({ ...message, message: text }), 'Failed to update message'),
  );
  const remove = useSteadyCallback((id: ShownMessage['id']) => change(id, deleteMessage, "Couldn't delete message"));
  /** The same messages must not come twice. */
  const older = useRef<Promise<boolean>>(undefined);
  const loadOlder = async (type: RoomId) => hasWorked(await onLoadMore?.(type), "Couldn't load earlier messages");
  // The shared list and rows expect a conversation that loads and sends by itself. Here the view
  // does that, so what it offers is passed on and the rest is filled with functions that do
  // nothing or answer `false`. New messages don't go through `send` but through the composer's own
  // callbacks.
  const conversation: Conversation = {
    isLoading: fetchLoading,
    failure: undefined,
    reload: nothing,
    messages: new Map(rooms.map((each) => [String(each.roomType), each.messages])),
    unread: new Map(),
    // Without `onLoadMore` there is nothing to ask, whatever `hasMore` says.
    hasOlder: () => hasMore && onLoadMore !== undefined,
    isLoadingOlder: false,
    // While a load runs, each further call gets its promise, even for another room: two quick
    // calls lead to one `onLoadMore`. The promise is dropped when it settles, after a failure too,
    // so the next call can ask again.
    loadOlder: (type) => (older.current ??= loadOlder(type).finally(() => (older.current = undefined))),
    send: never,
    resend: props.resend ?? never,
    discard: props.discard ?? nothing,
    edit,
    ...(props.tick && { tick: props.tick }),
    remove,
    react: never,
    markRead: props.markRead ?? nothing,
  };
  const reading = useReading({
    chat: `${chatType} ${taskId}`,
    type: chatType,
    room,
    rooms,
    conversation,
    receipts: NO_RECEIPTS,
    unread: props.unread,
    viewerId,
  });
  // Needs `reading.upTo`, so `useReading` has to come first.
  const listed = useRoomItems(room, { taskData, receipts: undefined, readUpTo: reading.upTo, viewerId });
  const context = useChatContext(
    { entityType: chatType, entityId: taskId, conversation, tabs: rooms, taskData, onDueDateAction },
    { viewerId, languages: ENGLISH, rain: nothing, openPicture: setPicture, list, composer },
  );
  const showRoom = (type: RoomId) => {
    // Choosing the tab already on show jumps to its latest message; any other choice is left to
    // the view, which owns `chatRoom`.
    if (sameId(type, room.roomType)) list.current?.showLatest();
    else setChatRoom?.(type);
    setTimeout(() => {
      // Focus would raise the screen keyboard over the messages the person has just chosen to see.
      if (!hasScreenKeyboard()) composer.current?.focus();
    }, 50); // once the room is drawn
  };
  const canEdit = updateMessage !== undefined;
  const canDelete = deleteMessage !== undefined;
  // Kept the same until a right changes, or each render of the panel would redraw every row that
  // reads this context.
  const lets = useMemo(() => ({ canEdit, canDelete }), [canEdit, canDelete]);

  // `assigned`, when given, replaces the users of the task, even if empty: [7, 8] becomes [{
  // company_user_id: 7 }, { company_user_id: 8 }]. Otherwise the task keeps its own users.
  const task = taskData && { ...taskData, ...(assigned && { users: assigned.map((id) => ({ company_user_id: id })) }) };
  return (
    <ChatPanelContext value={context}>
      <RichChatContext value={lets}>
        <div role="presentation" className="relative h-full min-h-0" {...(!room.isClosed && dropProps)}>
          <PanelFrame>
            <MessageList
              key={room.roomType}
              handle={list}
              conversation={conversation}
              room={room}
              {...listed}
              reading={reading}
              typingUsers={typingUsers}
              Row={RichMessageRow}
            />
            {hasTabs && (
              <RoomTabs rooms={rooms} shown={room} onChoose={showRoom}>
                {(tab) => <RoomUsers room={tab} isFirst={tab === rooms[0]} hasDot={dots.has(tab)} />}
              </RoomTabs>
            )}
            {chatType === 'task' && task && !fetchLoading && (
              <FollowBar
                task={task}
                viewerId={viewerId}
                onFollowTask={props.onFollowTask ?? ((users) => setTaskData?.((now) => ({ ...now, users })))}
              />
            )}
            <RichComposer
              {...props}
              handle={composer}
              rooms={rooms}
              room={room}
              hasTabs={hasTabs}
              typing={typing}
              onSend={() => list.current?.showLatest()}
            />
          </PanelFrame>
          {isDraggedOver && (
            // Over the editor as well, which takes pictures for its text.
            <div className="absolute inset-0 z-20">
              <DropHint className="inset-2" text="Drop files to upload" />
            </div>
          )}
        </div>
        {picture !== undefined && (
          <PictureViewer messages={messages.map(liftPictures)} kinds={VIEWED} open={picture} onOpen={setPicture} />
        )}
      </RichChatContext>
    </ChatPanelContext>
  );
}
