import { parseRecord } from '#core/lib/parseRecord.ts';
import { type Id, sameId } from '#core/lib/sameId.ts';
import type { ChatMessage, ChatType, RoomId } from '#core/records/chat.ts';
import { placeOf } from '#core/session/unsentKinds.ts';
import { unsentTexts } from '#core/session/unsentTexts.ts';

interface Room {
  readonly type: ChatType;
  readonly id: Id;
  readonly room: RoomId;
}

/** Brings what an earlier version has kept for a whole chat to the `place` of a room, that of the person's own company. */
export async function takeOverDraft(place: string, { type, id, room }: Room): Promise<void> {
  await unsentTexts.whenRead();
  const former = placeOf('messageWithoutRoom', type, id);
  const left = unsentTexts.now().get(former);
  if (!left) return;
  const typed = unsentTexts.now().get(place);
  const answered = parseRecord<ChatMessage>(String(left.data?.['replyTo'])) as ChatMessage | undefined;
  const isAnswerHere = answered !== undefined && sameId(answered.room_type || room, room);
  const text = joined(typed?.text ?? '', left.text);
  const data = typed?.data ?? (isAnswerHere ? left.data : undefined);
  if (text || data) unsentTexts.keep(place, { text, data });
  unsentTexts.remove(former);
}

/** Another window may have brought it a moment ago. */
const joined = (typed: string, left: string) => (typed === left ? typed : [typed, left].filter(Boolean).join('\n'));
