import { useState } from 'react';
import { inTurn } from '#core/lib/inTurn.ts';
import type { RichChatPanelProps } from './richChatProps.ts';

interface Drafts {
  readonly loaded: string;
  /** From here, since. */
  readonly stored?: string;
}

/** What the server had of an unsent text, and what stores it there. */
export function useServerDraft({
  chatType,
  taskId,
  prevDraftMessage,
  onCreateDraftMessage,
}: Pick<RichChatPanelProps, 'chatType' | 'taskId' | 'prevDraftMessage' | 'onCreateDraftMessage'>) {
  const given = prevDraftMessage ?? '';
  const [{ loaded, stored }, setDrafts] = useState<Drafts>({ loaded: given });
  if (given !== loaded && given !== stored) setDrafts({ loaded: given });
  return {
    loaded,
    hasStored: Boolean(stored),
    store(html: string): void {
      if (!onCreateDraftMessage) return;
      setDrafts({ loaded, stored: html });
      void inTurn(`draft of ${chatType} ${taskId}`, async () => {
        try {
          await onCreateDraftMessage(html);
        } catch (error) {
          console.error('Error sending message:', error);
        }
      });
    },
  };
}
