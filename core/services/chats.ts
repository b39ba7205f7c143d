import { api } from '../api/ApiClient.ts';
import { jsonBody } from '../api/jsonBody.ts';
import { apiPath } from '../lib/apiPath.ts';
import { type ChatMessage, chatMessage, type Notification, notification } from '../records/chat.ts';
import {
  type ChatEntry,
  chatEntry,
  foundChats,
  type InvoiceChat,
  invoiceChat,
  type ProjectChat,
  projectChat,
  type TimerChat,
  timerChat,
} from '../records/chatEntry.ts';
import type { InvoiceStatus } from '../records/invoice.ts';
import type { CompanyUser } from '../records/person.ts';
import type { Project } from '../records/project.ts';
import { answer, list, needed, type Reader } from '../records/record.ts';
import type { Task } from '../records/task.ts';

/** Each list comes under its own name. */
interface ChatLists {
  readonly tasks: readonly ChatEntry[];
  readonly projects: readonly ProjectChat[];
  readonly invoices: readonly InvoiceChat[];
  readonly timers: readonly TimerChat[];
}

const chatLists: { readonly [Type in keyof ChatLists]: Reader<Pick<ChatLists, Type>> } = {
  tasks: answer({ tasks: list(chatEntry) }),
  projects: answer({ projects: list(projectChat) }),
  invoices: answer({ invoices: list(invoiceChat) }),
  timers: answer({ timers: list(timerChat) }),
};

/** The activity of one company user, or of everybody when none is given. */
export function getChats(companyUserId: CompanyUser['id'] | '' = '', page = 1, signal?: AbortSignal) {
  return api
    .expecting<{
      notifications: readonly Notification[];
      unread_notification_exist: boolean;
      has_more: boolean;
    }>({ notifications: list(notification), unread_notification_exist: false, has_more: false })
    .get(companyUserId === '' ? 'new-chats/filter' : apiPath`new-chats/filter/${companyUserId}`, { page }, signal);
}

/** The chats of tasks. Those with unread messages alone may count what bots wrote (`unreadMode` "any"). */
export function getOnlyChats(
  page = 1,
  onlyUnread = false,
  projectId: Project['id'] | null = null,
  status: Task['status'] | null = null,
  recentDays: number | null = null,
  pageSize: number | null = null,
  unreadMode: 'human' | 'any' = 'human',
) {
  return api
    .expecting<{ tasks: readonly ChatEntry[]; total_unread_messages?: number; last_page: number }>({
      tasks: list(chatEntry),
      last_page: 1,
    })
    .get('new-chats/tasks', {
      page_number: page,
      show_only_unread: onlyUnread,
      status,
      project_id: projectId,
      recent_days: recentDays,
      unread_mode: unreadMode,
      page_size: pageSize,
    });
}

export function getChatsByType<Type extends keyof ChatLists = 'tasks'>(
  type = 'tasks' as Type,
  page = 1,
  onlyUnread = false,
  extra: Readonly<Record<string, unknown>> = {},
) {
  return api
    .expecting(chatLists[type])
    .get(apiPath`new-chats/${type}`, { page_number: page, show_only_unread: onlyUnread, ...extra });
}

export function getProjectChats(page = 1, onlyUnread = false, status: Project['status'] | null = null) {
  return getChatsByType('projects', page, onlyUnread, { status });
}

export function getInvoiceChats(page = 1, onlyUnread = false, status: InvoiceStatus | null = null) {
  return getChatsByType('invoices', page, onlyUnread, { status });
}

export function getTimerChats(onlyUnread = false) {
  return getChatsByType('timers', 1, onlyUnread);
}

export function searchChats(query: string, page = 1, perPage = 20) {
  return api
    .expecting({ results: foundChats })
    .get('new-chats/search', { query, page_number: page, per_page: perPage });
}

/** Changes the text of a message in the chat of a task, project or invoice. */
export function updateTaskMessage({ id, message }: Pick<ChatMessage, 'id' | 'message'>) {
  return api.expecting({ message: chatMessage }).patch(apiPath`message/${id}`, { message });
}

/** `target_lang` is a language's English name, and so is `source_lang`; `source_lang_code` is its code. */
export function translateText({ text, target_lang }: { readonly text: string; readonly target_lang: string }) {
  return api
    .expecting<{ translated: string; source_lang: string; source_lang_code: string }>({
      translated: needed,
      source_lang: '',
      source_lang_code: '',
    })
    .post('translate', { text, target_lang }, jsonBody);
}
