import { makeUuid } from '#core/lib/makeUuid.ts';
import type { Id } from '#core/lib/sameId.ts';
import type { ChatMessage, ChatType, RoomId } from '#core/records/chat.ts';
import { claimText, sendLeftText } from '#core/session/textLocks.ts';
import { partsAt, placeOf } from '#core/session/unsentKinds.ts';
import { type UnsentText, unsentTexts } from '#core/session/unsentTexts.ts';
import { isBlank } from '../message/isBlank.ts';

/** Where what is typed in a room is kept, in `unsentTexts`. */
export const richDraftPlace = (chat: ChatType, id: Id, room: RoomId) => placeOf('formattedMessage', chat, id, room);

/** A text on its way has a place of its own, so that the next one can be written. */
function placeOfSent(place: string, id: ChatMessage['id']): string {
  return placeOf('sentFormattedMessage', ...partsAt('formattedMessage', place)!, id);
}

/** A text that is on its way, or was refused. */
export interface SentText {
  /** Of the message that it becomes, however often it is sent. */
  readonly id: ChatMessage['id'];
  readonly html: string;
  /** The client for whom it was written. */
  readonly client?: string | undefined;
}

/** What is typed in a room. A text of the server's counts until somebody has changed, emptied or sent it there. */
export function typedText(draft: UnsentText | undefined, serverDraft: string): string {
  return draft && (draft.text || draft.sent === serverDraft) ? draft.text : serverDraft;
}

export function keepTyped(place: string, html: string, serverDraft: string): void {
  const text = isBlank(html) ? '' : html;
  const draft = unsentTexts.now().get(place);
  if (!text && !serverDraft) unsentTexts.remove(place);
  else unsentTexts.keep(place, { text, sent: draft?.text ? (draft.sent ?? '') : serverDraft });
}

/** Whether what is typed there began with the server's text, which is done with once that is sent. */
export const isFromServer = (place: string, serverDraft: string) =>
  serverDraft !== '' && (unsentTexts.now().get(place)?.sent ?? serverDraft) === serverDraft;

/** The refused text that a draft still begins with. */
export function refusedText(draft: UnsentText | undefined): SentText | undefined {
  const { refused, id } = draft?.data ?? {};
  const isThere = typeof refused === 'string' && refused !== '' && draft?.text.startsWith(refused);
  return isThere ? { html: refused, id: String(id) } : undefined;
}

/** Takes a text out of the composer, which keeps `rest`. */
export function takeText(place: string, html: string, rest: string, serverDraft: string): SentText {
  const refused = refusedText(unsentTexts.now().get(place));
  unsentTexts.keep(place, { data: undefined });
  keepTyped(place, rest, serverDraft);
  return { html, id: refused?.html === html ? refused.id : makeUuid() };
}

/** Keeps a text until `end`. Should it be refused, or this page be closed before, it is in the composer of `place` then. */
export function beginSending(place: string, sent: SentText) {
  const ownPlace = placeOfSent(place, sent.id);
  const claim = claimText(ownPlace);
  unsentTexts.keep(ownPlace, { text: sent.html, client: sent.client });
  return {
    ...sent,
    end(isRefused: boolean): void {
      if (isRefused) putBack(place, sent);
      unsentTexts.remove(ownPlace);
      claim.release();
    },
  };
}

/** Before what was typed since. */
function putBack(place: string, { id, html, client }: SentText): void {
  const typed = unsentTexts.now().get(place)?.text ?? '';
  unsentTexts.keep(place, { text: html + typed, client, data: { refused: html, id } });
}

/** The texts of a room that are on their way, in the order in which they were sent. */
export function textsOnTheirWay(texts: ReadonlyMap<string, UnsentText>, place: string): readonly SentText[] {
  return [...texts].flatMap(([at, { text, client }]) => {
    const id = partsAt('sentFormattedMessage', at)?.at(-1);
    return id !== undefined && at === placeOfSent(place, id) ? [{ id, html: text, client }] : [];
  });
}

/** Puts back what a page was sending when it was closed, but for the messages that wait in their chat by now. */
export async function putBackAbandoned(place: string, isInChat: (id: SentText['id']) => boolean): Promise<void> {
  await unsentTexts.whenRead();
  for (const sent of textsOnTheirWay(unsentTexts.now(), place)) {
    const ownPlace = placeOfSent(place, sent.id);
    void sendLeftText(ownPlace, async () => {
      if (!unsentTexts.now().has(ownPlace)) return; // the window that was sending it has ended it
      if (!isInChat(sent.id)) putBack(place, sent);
      unsentTexts.remove(ownPlace);
    });
  }
}
