import type { ChatMessage } from '#core/records/chat.ts';
import { SharedMap } from '#core/store/SharedMap.ts';
import { createReferencedTasks, type ReferencedTasks } from '../text/referencedTasks.ts';
import type { Translation } from './translation/useTranslation.ts';

/** The actions are those that the pointer shows. */
export type MessageBox = 'actions' | 'reactions' | 'edit' | 'report' | 'deletion' | 'due date';

/** What the messages of one panel remember together while it is open. */
export interface PanelMemory {
  /** Of each kind of box at most one is open: the message that it belongs to, by `MessageBox`. */
  readonly boxes: SharedMap<ChatMessage['id']>;
  readonly referencedTasks: ReferencedTasks;
  /** By message. */
  readonly translations: SharedMap<Translation>;
}

export function createPanelMemory(): PanelMemory {
  return { boxes: new SharedMap(), referencedTasks: createReferencedTasks(), translations: new SharedMap() };
}
