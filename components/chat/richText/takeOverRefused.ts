import { type Id, sameId } from '#core/lib/sameId.ts';
import type { ChatType } from '#core/records/chat.ts';
import { partsAt } from '#core/session/unsentKinds.ts';
import { unsentTexts } from '#core/session/unsentTexts.ts';
import { meantFor } from '../composer/useAddressee.ts';
import type { ConversationOf } from '../conversation/useConversation.ts';
import { refusedText, takeText } from './richDrafts.ts';

/** Brings the formatted texts that were refused into the conversation, where a panel for plain ones shows them as well. */
export async function takeOverRefused<Type extends ChatType>(
  type: Type,
  id: Id,
  keepRefused: ConversationOf<Type>['keepRefused'],
): Promise<void> {
  await unsentTexts.whenRead();
  for (const [place, draft] of unsentTexts.now()) {
    const [chat, ofChat, room] = partsAt('formattedMessage', place) ?? [];
    const refused = chat === type && sameId(ofChat, id) ? refusedText(draft) : undefined;
    if (!refused || !room) continue;
    keepRefused({ id: refused.id, text: refused.html, details: meantFor(draft.client) }, room);
    takeText(place, refused.html, draft.text.slice(refused.html.length), draft.sent ?? '');
  }
}
