import { useMemo, useSyncExternalStore } from 'react';
import { parseRecord } from '#core/lib/parseRecord.ts';
import { type Id, sameId } from '#core/lib/sameId.ts';
import type { ChatType, RoomId } from '#core/records/chat.ts';
import { partsAt, placeOf } from '#core/session/unsentKinds.ts';
import { unsentTexts } from '#core/session/unsentTexts.ts';
import type { ShownMessage } from '../chatRoom.ts';
import { forgetLost } from './files/lostFiles.ts';
import { pendingFiles } from './files/pendingFiles.ts';
import { writing } from './writing.ts';

/** The place of what somebody has typed in a room and not sent, in `unsentTexts`. */
export const draftPlace = (type: ChatType, id: Id, room: RoomId) => placeOf('message', type, id, room);

/** Formatted messages are begun in a composer of their own. */
export type DraftKind = 'message' | 'formattedMessage';

/**
 * The places of all that is begun in the rooms of a chat: words, files, also lost ones, and the messages that they answer;
 * and those where somebody is writing.
 */
export function draftPlaces(type: ChatType, id: Id, kind: DraftKind = 'message'): readonly string[] {
  const kept = [...unsentTexts.now().keys()].map((place) => partsAt('pendingFiles', place)?.[1] ?? place);
  return [...new Set([...kept, ...pendingFiles.places(), ...writing.now().keys()])].filter((place) => {
    const [chat, ofChat] =
      partsAt(kind, place) ?? (kind === 'message' ? partsAt('messageWithoutRoom', place) : undefined) ?? [];
    return chat === type && sameId(ofChat, id);
  });
}

/** Calls back whenever `draftPlaces` or `isBegun` may answer something else. */
export function subscribeToDrafts(listener: () => void): () => void {
  const stops = [unsentTexts, pendingFiles, writing].map(({ subscribe }) => subscribe(listener));
  return () => stops.forEach((stop) => stop());
}

/** Whether a message there has words or files. */
export const isBegun = (place: string): boolean => typedAt(place) !== '' || pendingFiles.at(place).files.length > 0;

/** Returns what brings it back, before all that is begun there by then. */
export function forgetDraft(place: string): () => void {
  const draft = unsentTexts.now().get(place);
  const { files } = pendingFiles.at(place);
  unsentTexts.remove(place);
  pendingFiles.remove(place, ...files);
  forgetLost(place);
  return () => {
    const text = [draft?.text, typedAt(place)].filter(Boolean).join('\n');
    if (draft) unsentTexts.keep(place, { ...draft, text });
    if (files.length > 0) pendingFiles.restore(place, files);
  };
}

/** What the person has typed in a room and not sent yet, with the message that it answers. */
export function useMessageDraft(place: string) {
  const draft = useSyncExternalStore(unsentTexts.subscribe, () => unsentTexts.now().get(place));
  const text = draft?.text ?? '';
  const answered = draft?.data?.['replyTo'];
  const replyTo = useMemo(
    () => (typeof answered === 'string' ? (parseRecord(answered) as ShownMessage | undefined) : undefined),
    [answered],
  );
  return { text, replyTo };
}

export const typedAt = (place: string): string => unsentTexts.now().get(place)?.text ?? '';

export function keepText(place: string, text: string): void {
  if (text || unsentTexts.now().get(place)?.data) unsentTexts.keep(place, { text });
  else unsentTexts.remove(place);
}

export function keepReplyTo(place: string, message: ShownMessage | undefined): void {
  const text = typedAt(place);
  if (message) unsentTexts.keep(place, { text, data: { replyTo: JSON.stringify(message) } });
  else if (text) unsentTexts.keep(place, { data: undefined });
  else unsentTexts.remove(place);
}

/** Once it is sent. What was begun since, here or in another window, stays. */
export function endDraft(place: string, sentText: string, sentReplyTo: ShownMessage | undefined): void {
  const answered = unsentTexts.now().get(place)?.data?.['replyTo'];
  if (answered === (sentReplyTo && JSON.stringify(sentReplyTo))) unsentTexts.remove(place, sentText);
  else keepText(place, '');
}
