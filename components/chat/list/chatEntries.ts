/*
 * Turns three kinds of chats into the one shape that the list rows read, each with its kind, a
 * title and the time of its last message. Where no message time is given, the last update stands
 * in.
 */
import type { ChatEntry, InvoiceChat, ProjectChat, TimerChat } from '#core/records/chatEntry.ts';

/** The chats of projects, invoices and timers, as the lists hold them. */
export function projectChatEntry(chat: ProjectChat): ChatEntry {
  // The spread comes first, so the fields below it win over those of the same name.
  return {
    ...chat,
    chat_type: 'project',
    project_id: chat.id,
    title: chat.name,
    project_name: chat.name,
    last_message_at: chat.last_message_at || chat.updated_at,
  };
}

export function invoiceChatEntry(chat: InvoiceChat): ChatEntry {
  // `id` stays that of the chat; `chatIdOf` goes by `invoice_id`.
  return {
    ...chat,
    chat_type: 'invoice',
    invoice_number: chat.invoice_id,
    title: `#${chat.invoice_id}`,
    last_message_at: chat.last_message_at || chat.updated_at,
  };
}

export function timerChatEntry({ task, project, ...chat }: TimerChat): ChatEntry {
  // `task` and `project` are taken out and only their names and colours kept. Without a task title
  // or name, the first eight characters of the id serve.
  return {
    ...chat,
    chat_type: 'timer',
    timer_id: chat.id,
    title: task?.title || task?.name || `Timer #${String(chat.id).slice(0, 8)}`,
    project_name: project?.name ?? null,
    project_color: project?.color ?? null,
    project_acronym: project?.acronym ?? null,
    last_message_at: chat.last_message_at || chat.updated_at,
  };
}
