import { useSyncExternalStore } from 'react';
import type { ChatMessage } from '#core/records/chat.ts';
import { useChat } from '../chatContext.ts';
import type { MessageBox } from './panelMemory.ts';

/** A picker, question or field of one message. Opening it closes the one that another message has open. */
export function useMessageBox(box: MessageBox, id: ChatMessage['id']) {
  const { boxes } = useChat().memory;
  const isOpen = useSyncExternalStore(boxes.subscribe, () => boxes.now().get(box) === id);
  const open = () => boxes.set([box, id]);
  const close = () => {
    if (boxes.now().get(box) === id) boxes.set([box, undefined]);
  };
  return { isOpen, open, close, toggle: isOpen ? close : open };
}
