import { useMemo, useSyncExternalStore } from 'react';
import { parseRecord } from '#core/lib/parseRecord.ts';
import { unsentTexts } from '#core/session/unsentTexts.ts';
import { useChat, draftPlace } from '../chatContext.ts';
import type { ShownMessage } from '../chatRoom.ts';

/** What the person has typed in the open chat and not sent yet, with the message that it answers. */
export function useMessageDraft() {
  const { entityType, entityId } = useChat();
  const place = draftPlace(entityType, entityId);
  const draft = useSyncExternalStore(unsentTexts.subscribe, () => unsentTexts.now().get(place));
  const text = draft?.text ?? '';
  const answered = draft?.data?.['replyTo'];
  const replyTo = useMemo(
    () =>
      typeof answered === 'string' ? (parseRecord<ShownMessage>(answered) as ShownMessage | undefined) : undefined,
    [answered],
  );
  return {
    place,
    text,
    replyTo,
    type: (typed: string) => {
      if (typed || replyTo) unsentTexts.keep(place, { text: typed });
      else unsentTexts.remove(place);
    },
    setReplyTo: (message: ShownMessage | undefined) => {
      if (message) unsentTexts.keep(place, { text, data: { replyTo: JSON.stringify(message) } });
      else if (text) unsentTexts.keep(place, { data: undefined });
      else unsentTexts.remove(place);
    },
    /** Once it is sent. */
    clear: () => unsentTexts.remove(place),
  };
}
