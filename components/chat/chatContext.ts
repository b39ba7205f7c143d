import { createContext, useContext } from 'react';
import type { Id } from '#core/lib/sameId.ts';
import type { ChatMessage, ChatType } from '#core/records/chat.ts';
import type { Task } from '#core/records/task.ts';
import type { ChatPerson, ShownMessage } from './chatRoom.ts';
import type { Conversation } from './conversation/conversation.ts';
import type { PanelMemory } from './message/panelMemory.ts';
import type { ChatLanguages } from './useLanguageSettings.ts';

/** Of a task's chat: what its panel needs to know of the task. */
export type ChatTask = Pick<Task, 'id' | 'owner' | 'due_date' | 'status'> & {
  readonly deleted_at?: Task['deleted_at'] | undefined;
  /** Who is on it; none until that is known. */
  readonly users?: readonly { readonly company_user_id: number }[] | undefined;
};

export interface Sender {
  readonly name: string;
  readonly color: string;
  readonly imageUrl: string | null;
}

/**
 * What the messages, the composer and the frame of an open chat share. Messages are drawn again whenever it changes, so
 * nothing belongs here that changes while somebody types, scrolls or points.
 */
export interface ChatContext {
  readonly entityType: ChatType;
  readonly entityId: Id;
  /** The signed-in company user. */
  readonly viewerId: number;
  readonly conversation: Pick<Conversation, 'edit' | 'tick' | 'remove' | 'react' | 'resend' | 'discard'>;
  readonly resolveSender: (message: ShownMessage) => Sender;
  /** Whose names are marked as mentions. */
  readonly mentionUsers: readonly Pick<ChatPerson, 'id' | 'name'>[];
  /** Everybody in any room, to name who reacted. */
  readonly roomUsers: readonly ChatPerson[];
  readonly openTask: (id: string) => void;
  /** By its id, else by its acronym. */
  readonly openProject: (idOrAcronym: string) => void;
  /** Opens a picture in the viewer: by the message's id, or "<message id>-att-<position>" for one of its attachments. */
  readonly openPicture: (id: string) => void;
  /** Sets the message that the composer answers, and moves the focus there. */
  readonly replyTo: (message: ShownMessage) => void;
  readonly focusComposer: () => void;
  /** Brings a message into view and marks it for a moment, though it may not be drawn yet. */
  readonly showMessage: (id: ChatMessage['id']) => void;
  /** Lets emojis fall over the chat, and remembers that the person has seen them fall there. */
  readonly rain: (emojis: readonly string[]) => void;
  /** Made once for the life of the panel, by `createPanelMemory`. */
  readonly memory: PanelMemory;
  /** From `useLanguageSettings`, for all translations in the chat. */
  readonly languages: ChatLanguages;
  readonly taskData: ChatTask | undefined;
  readonly onDueDateAction: DueDateAction | undefined;
}

export type DueDateAction = (action: 'change' | 'remove' | 'later', date?: string) => void;

export const ChatPanelContext = createContext<ChatContext | undefined>(undefined);

/** Within an open chat only. */
export function useChat(): ChatContext {
  return useContext(ChatPanelContext)!;
}
