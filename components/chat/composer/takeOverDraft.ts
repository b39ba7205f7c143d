import { parseRecord } from '#core/lib/parseRecord.ts';
import { type Id, sameId } from '#core/lib/sameId.ts';
import type { ChatMessage, ChatType, RoomId } from '#core/records/chat.ts';
import { placeOf } from '#core/session/unsentKinds.ts';
import { unsentTexts } from '#core/session/unsentTexts.ts';
import { moveLost } from './files/lostFiles.ts';
import { pendingFiles } from './files/pendingFiles.ts';

interface Room {
  readonly type: ChatType;
  readonly id: Id;
  readonly room: RoomId;
}

/** Brings what an earlier version has kept for a whole chat to the `place` of a room, that of the person's own company. */
export async function takeOverDraft(place: string, { type, id, room }: Room): Promise<void> {
  await unsentTexts.whenRead();
  const former = placeOf('messageWithoutRoom', type, id);
  const answered = parseRecord<ChatMessage>(String(unsentTexts.now().get(former)?.data?.['replyTo'])) as
    | ChatMessage
    | undefined;
  moveDraft(former, place, answered !== undefined && sameId(answered.room_type || room, room));
}

/** Brings what is begun in one room to another one, behind what is begun there. */
export function moveDraft(former: string, place: string, isAnswerThere = false): void {
  pendingFiles.move(former, place);
  moveLost(former, place);
  const left = unsentTexts.now().get(former);
  if (!left) return;
  const typed = unsentTexts.now().get(place);
  const text = joined(typed?.text ?? '', left.text);
  const data = typed?.data ?? (isAnswerThere ? left.data : undefined);
  if (text || data) unsentTexts.keep(place, { text, data });
  unsentTexts.remove(former);
}

/** Another window may have brought it a moment ago. */
const joined = (typed: string, left: string) => (typed === left ? typed : [typed, left].filter(Boolean).join('\n'));
