import { isEqualObject } from '#core/lib/equality.ts';
import type { ChatEntry } from '#core/records/chatEntry.ts';
import { withoutStandIns } from '#core/records/record.ts';

type Chats = readonly ChatEntry[];

interface Known {
  readonly now: Chats;
  /** As the request was sent: what has changed since then is newer than the answer. */
  readonly before: Chats;
}

/** Lays an answer over the chats that are listed. New ones come first; one that is the same stays the same record. */
export function mergeChats({ now, before }: Known, answer: Chats): Chats {
  const loaded = byId(answer);
  const former = byId(before);
  const merged = now.map((chat) => {
    const update = loaded.get(String(chat.id));
    loaded.delete(String(chat.id));
    if (!update) return chat;
    const isNewer = former.get(String(chat.id)) !== chat;
    const both = isNewer ? { ...update, ...chat } : { ...chat, ...withoutStandIns(update), id: chat.id };
    return isEqualObject(both, chat) ? chat : both;
  });
  return loaded.size === 0 && merged.every((chat, at) => chat === now[at]) ? now : [...loaded.values(), ...merged];
}

const byId = (chats: Chats) => new Map(chats.map((chat) => [String(chat.id), chat]));
