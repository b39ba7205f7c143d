/*
 * Plays the part of a chat server in memory, so chat components can be used without one. All
 * messages of each room sit in one state, and a second one says how many of the latest are shown.
 * The actions edit the first, loading older ones raises the second, and the returned conversation
 * is derived from both. Stored messages are read on the first render only.
 */
import { useMemo, useState } from 'react';
import type { ShownMessage } from '#components/chat/chatRoom.ts';
import type { Conversation, LoadFailure } from '#components/chat/conversation/conversation.ts';
import { sameId } from '#core/lib/sameId.ts';
import { serverNow } from '#core/lib/time.ts';
import { sampleMessage } from '#testing/samples/chatPanel.ts';
import { ME } from '#testing/samples/person.ts';

interface Sample {
  /** All messages that its server would have, by room. */
  readonly stored: Readonly<Record<string, readonly ShownMessage[]>>;
  /** So many of a room come at a time; all when there is none. */
  readonly page?: number;
  readonly isLoading?: boolean;
  readonly failure?: LoadFailure;
}

/** A conversation without a server. */
export function useSampleConversation({ stored, page = Infinity, isLoading = false, failure }: Sample): Conversation {
  const [rooms, setRooms] = useState(stored);
  // One count for all rooms. Infinity, the default page, shows everything, as slice(-Infinity)
  // starts at the beginning.
  const [shown, setShown] = useState(page);
  const [isLoadingOlder, setIsLoadingOlder] = useState(false);

  // The actions can be built once because they use state setters with updaters and never read the
  // state directly.
  const actions = useMemo(() => {
    // Looks through every room, since the callers give no room. An edit that returns undefined
    // removes the message, as flatMap drops the empty array.
    const change = (id: ShownMessage['id'], edit: (message: ShownMessage) => ShownMessage | undefined) => {
      const changed = (list: readonly ShownMessage[]) =>
        list.flatMap((message) => (sameId(message.id, id) ? (edit(message) ?? []) : message));
      setRooms((all) => Object.fromEntries(Object.entries(all).map(([type, list]) => [type, changed(list)])));
      return Promise.resolve(true);
    };
    return {
      reload: () => undefined,
      send: ({ text, replyTo, attachments = [] }, room) => {
        const reply_to = replyTo && { ...replyTo, sender_name: replyTo.sender_name };
        const fields = {
          message: text,
          attachments,
          reply_to: reply_to ?? null,
          created_at: serverNow(),
          timestamp: 0,
        };
        const message = sampleMessage({ ...fields, id: crypto.randomUUID(), company_user_id: ME });
        setRooms((all) => ({ ...all, [room]: [...(all[room] ?? []), message] }));
        // Keeps the oldest visible message in view: with 20 of 50 shown, sending makes it 21 of
        // 51.
        setShown((count) => count + 1);
        return Promise.resolve(true);
      },
      // Dropping the delivery field is all that resending means here; the message keeps its id and
      // place.
      resend: (id) => change(id, ({ delivery: _sent, ...message }) => message),
      discard: (id) => void change(id, () => undefined),
      edit: (id, text) => change(id, (message) => ({ ...message, message: text, edited_at: serverNow() })),
      // Unlike discard, this leaves the message in the list, marked as deleted.
      remove: (id) => change(id, (message) => ({ ...message, deleted_at: serverNow() })),
      react: (id, emoji) =>
        change(id, (message) => {
          // A toggle for ME: [ME, 1002] becomes [1002], and [1002] becomes [1002, ME]. When nobody
          // is left the emoji itself goes, so no reaction stays with an empty list.
          const { [emoji]: people = [], ...others } = message.reactions;
          const left = people.includes(ME) ? people.filter((one) => one !== ME) : [...people, ME];
          return { ...message, reactions: left.length > 0 ? { ...others, [emoji]: left } : others };
        }),
      markRead: () => undefined,
    } satisfies Partial<Conversation>;
  }, []);

  return useMemo(
    () => ({
      ...actions,
      isLoading,
      failure,
      isLoadingOlder,
      unread: new Map(),
      messages: new Map(Object.entries(rooms).map(([type, list]) => [type, list.slice(-shown)])),
      hasOlder: (room) => (rooms[room]?.length ?? 0) > shown,
      // The short wait lets the loading state be seen. With 50 messages and a page of 20, the
      // count goes 20, 40, 60, and hasOlder turns false at 60.
      async loadOlder() {
        setIsLoadingOlder(true);
        await new Promise((loaded) => void setTimeout(loaded, 50));
        setShown((count) => count + page);
        setIsLoadingOlder(false);
        return true;
      },
    }),
    [actions, isLoading, failure, isLoadingOlder, rooms, shown, page],
  );
}
