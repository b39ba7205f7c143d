import { plainTextOf } from '../chat/plainTextOf.ts';
import type { NoticeTarget } from '../desktop/messages.ts';
import { withoutDirectionMarks } from '../lib/withoutDirectionMarks.ts';
import type { ChatEvent } from './events.ts';

/** What the person is told of an event. */
export interface Notice {
  readonly title: string;
  readonly body: string;
  /** Where a click on it leads. */
  readonly target: NoticeTarget;
}

export function taskMessageNotice(event: ChatEvent): Notice {
  return {
    title: event.title || 'New Task Message',
    body: `${event.sender ?? ''}: ${plainText(event)}`,
    target: { link: event.link, taskId: event.task_id, type: 'task_message', room: event.room_type },
  };
}

export function projectMessageNotice(event: ChatEvent): Notice {
  return {
    title: event.title || 'New Project Message',
    body: `${event.sender ?? ''}: ${plainText(event)}`,
    target: {
      link: event.link,
      projectId: event.project_id ?? undefined,
      type: 'project_message',
      room: event.room_type,
    },
  };
}

export function invoiceMessageNotice(event: ChatEvent): Notice {
  return {
    title: `Invoice Message from ${event.sender ?? ''}`,
    body: plainText(event),
    target: { link: event.link, type: 'invoice_message', room: event.room_type },
  };
}

export function directMessageNotice(event: ChatEvent): Notice {
  return {
    title: `Message from ${event.sender ?? ''}`,
    body: plainText(event),
    target: { type: 'direct_chat', chatId: event.chat_id },
  };
}

/** The notice of a task's event quotes the message as JSON does; a request for vault access shows it as it is. */
export function eventNotice(event: ChatEvent): Notice | undefined {
  if (!event.message) return undefined;
  const isPlain = event.item_type === 'VAULT_ACCESS_REQUEST' && typeof event.message === 'string';
  return {
    title: event.title ?? '',
    body: isPlain ? event.message : JSON.stringify(event.message),
    target: { link: event.link, taskId: event.task_id, type: event.item_type },
  };
}

function plainText({ message, isFile, ...author }: ChatEvent): string {
  const text = plainTextOf(typeof message === 'string' ? { ...author, message } : (message ?? {}));
  return isFile ? withoutDirectionMarks(text) : text; // a file's message is its name
}
