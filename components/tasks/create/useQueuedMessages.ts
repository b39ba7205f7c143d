/*
 * Offers a list of unsent messages through the interface of a chat conversation. The caller owns
 * the list: sending, editing and removing hand a new one to its setter, and the change shows once
 * that list comes back and is sorted into rooms again. Nothing here waits for a server, so these
 * actions resolve to true at once.
 */
import { useMemo } from 'react';
import { present } from '#core/lib/clock.ts';
import { makeUuid } from '#core/lib/makeUuid.ts';
import { type ChatAttachment, chatMessage, type RoomId } from '#core/records/chat.ts';
import type { CompanyUser } from '#core/records/person.ts';
import { useSteadyCallback } from '#ui/hooks/useSteadyCallback.ts';
import type { ShownMessage } from '../../chat/chatRoom.ts';
import type { Conversation, MessageDetails } from '../../chat/conversation/conversation.ts';

/** What is to be said in a task's chat once there is the task. */
export interface QueuedMessage {
  readonly id: string;
  readonly text: string;
  readonly room: RoomId;
  readonly attachments: readonly ChatAttachment[];
  /** An earlier one. */
  readonly replyTo?: ShownMessage | undefined;
  readonly details?: MessageDetails | undefined;
  /** Milliseconds. */
  readonly at: number;
}

const NOTHING_UNREAD: ReadonlyMap<string, number> = new Map();
const done = () => Promise.resolve(true);

/** The conversation about a task that is still being written. Its messages wait in the form. */
export function useQueuedMessages(
  queued: readonly QueuedMessage[],
  setQueued: (messages: readonly QueuedMessage[]) => void,
  sender: Pick<CompanyUser, 'id' | 'name'> | undefined,
): Conversation {
  const set = useSteadyCallback(setQueued);
  // The methods below ask for the queue when they are called, so that they build on the latest
  // list and not on one from an earlier render.
  const now = useSteadyCallback(() => queued);
  const { id = 0, name = '' } = sender ?? {};

  const messages = useMemo(() => {
    const rooms = new Map<string, ShownMessage[]>();
    for (const { id: messageId, text, room, attachments, replyTo, at } of queued) {
      const fields = {
        id: messageId,
        message: text,
        company_user_id: id,
        sender_name: name,
        room_type: room,
        created_at: new Date(at).toISOString(),
        timestamp: at,
        attachments,
        reply_to_id: replyTo?.id ?? null,
        reply_to: replyTo ?? null,
      };
      // A room is a number or a word, so the map is keyed by text: room 7 is found under "7".
      // Within a room the order of the queue is kept.
      const held = rooms.get(String(room)) ?? [];
      rooms.set(String(room), [...held, chatMessage.read(fields, () => {}, '')!]);
    }
    return rooms;
  }, [queued, id, name]);

  return useMemo(
    () => ({
      isLoading: false,
      failure: undefined,
      reload() {},
      messages,
      unread: NOTHING_UNREAD,
      hasOlder: () => false,
      isLoadingOlder: false,
      loadOlder: done,
      send({ text, attachments = [], replyTo, details }, room) {
        // `details` stays on the queued message alone; the shown one built above doesn't carry it.
        set([...now(), { id: makeUuid(), text, room, attachments, replyTo, details, at: present() }]);
        return done();
      },
      resend: done,
      discard() {},
      edit(messageId, text) {
        // The time stays that of the first writing. An unknown id changes nothing and still gives
        // true.
        set(now().map((message) => (message.id === messageId ? { ...message, text } : message)));
        return done();
      },
      remove(messageId) {
        set(now().filter((message) => message.id !== messageId));
        return done();
      },
      markRead() {},
    }),
    [messages, set, now],
  );
}
