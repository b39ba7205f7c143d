import type { ChatEntry, InvoiceChat, ProjectChat, TimerChat } from '#core/records/chatEntry.ts';
import type { Call } from '../../../call.ts';
import type { Records } from '../../../records.ts';
import type { ClientRow } from '../../company/clientRecords.ts';
import { mayReadProject } from '../../projects/projectRooms.ts';
import { visibleProjects } from '../../projects/projects.ts';
import { mayRead } from '../../tasks/taskRooms.ts';
import { visibleTasks } from '../../tasks/tasks.ts';
import { visibleTimers } from '../../time/timers.ts';
import type { Chat } from '../chatRecords.ts';
import { readsRoom } from '../readsRoom.ts';
import { type Talk, talks } from './talks.ts';

type Reader = Pick<Call, 'records' | 'me'>;

/** A chat of a list, with what was said there. */
export interface Listed<Entry> extends Talk {
  readonly chat: Chat;
  readonly entry: Entry;
}

/** The chats of all tasks that somebody sees, also where nothing has been said yet. */
export function taskChats(reader: Reader): Listed<ChatEntry>[] {
  const { records, me } = reader;
  const talkIn = talks(reader);
  const pinned = new Set(
    records.chatPins
      .filter((pin) => pin.company_user_id === me.id && pin.chat_type === 'task')
      .map((pin) => pin.chat_id),
  );
  return visibleTasks(reader).map((task) => {
    const chat = { chat_type: 'task', chat_id: task.id } as const;
    const talk = talkIn(chat, (room) => mayRead(me, task, room, records));
    const { last_message_at, ...news } = talk.news;
    const last = talk.messages.at(-1);
    const project = records.projects.find(({ id }) => id === task.project_id);
    const entry: ChatEntry = {
      id: task.id,
      title: task.title,
      status: task.status,
      project_id: task.project_id,
      project_name: project?.name ?? null,
      acronym: project?.acronym ?? null,
      ...sidesOf(task.owner_company_id, project?.client_id, records),
      ...news,
      is_pinned: pinned.has(task.id),
      is_system: last?.type === 'system',
      system_type: last?.type ?? null,
      ...(last && { last_task_message_id: last.id }),
      last_task_message_created_at: last_message_at,
    };
    return { chat, entry, ...talk };
  });
}

export function projectChats(reader: Reader): Listed<ProjectChat>[] {
  const { records, me } = reader;
  const talkIn = talks(reader);
  return visibleProjects(reader).map((project) => {
    const chat = { chat_type: 'project', chat_id: project.id } as const;
    const talk = talkIn(chat, (room) => mayReadProject(me, project, room, records));
    const entry: ProjectChat = {
      id: project.id,
      name: project.name,
      acronym: project.acronym,
      ...sidesOf(project.owner_company_id, project.client_id, records),
      ...talk.news,
      updated_at: project.created_at,
    };
    return { chat, entry, ...talk };
  });
}

export function invoiceChats(reader: Reader): Listed<InvoiceChat>[] {
  const { records } = reader;
  const talkIn = talks(reader);
  return records.invoices.flatMap((invoice) => {
    const chat = { chat_type: 'invoice', chat_id: String(invoice.invoice_id) } as const;
    if (!readsRoom({ ...chat, room_type: 0 }, reader)) return [];
    const talk = talkIn(chat, (room) => readsRoom({ ...chat, room_type: room }, reader));
    const client = records.clients.find(({ id }) => id === invoice.client_id);
    const entry: InvoiceChat = {
      id: invoice.id,
      invoice_id: invoice.invoice_id,
      status: invoice.status,
      start_date: invoice.start_date,
      end_date: invoice.end_date,
      client_name: client?.name ?? null,
      client_color: client?.color ?? null,
      num_unread_messages: talk.news.num_unread_messages,
      last_message_at: talk.news.last_message_at,
      updated_at: invoice.created_at,
    };
    return { chat, entry, ...talk };
  });
}

export function timerChats(reader: Reader): Listed<TimerChat>[] {
  const { records } = reader;
  const talkIn = talks(reader);
  const talkedOf = new Set(records.messages.filter((row) => row.chat_type === 'timer').map((row) => row.chat_id));
  return visibleTimers(reader)
    .filter((timer) => talkedOf.has(String(timer.id)))
    .flatMap((timer) => {
      const chat = { chat_type: 'timer', chat_id: String(timer.id) } as const;
      if (!readsRoom({ ...chat, room_type: 0 }, reader)) return [];
      const talk = talkIn(chat, () => true);
      const task = records.tasks.find(({ id }) => id === timer.task_id);
      const project = records.projects.find(({ id }) => id === timer.project_id) ?? null;
      const client = records.clients.find(({ id }) => id === project?.client_id);
      const worker = records.companyUsers.find(({ id }) => id === timer.company_user_id)!;
      const entry: TimerChat = {
        id: timer.id,
        task: task ? { title: task.title } : null,
        project: project && {
          name: project.name,
          color: project.color ?? client?.color ?? null,
          acronym: project.acronym,
        },
        owner_name: worker.name,
        owner_color: worker.color,
        status: timer.status,
        duration: timer.duration,
        restarted_at: timer.restarted_at,
        num_unread_messages: talk.news.num_unread_messages,
        last_message_at: talk.news.last_message_at,
        updated_at: timer.created_at,
      };
      return { chat, entry, ...talk };
    });
}

/** The two companies that talk in a chat. */
function sidesOf(owner_company_id: number, clientId: string | null | undefined, { clients, companies }: Records) {
  const client: ClientRow | undefined = clients.find(({ id }) => id === clientId);
  return {
    client_name: client?.name ?? null,
    client_color: client?.color ?? null,
    client_company_id: client?.client_company_id ?? null,
    owner_company_id,
    owner_company_name: companies.find(({ id }) => id === owner_company_id)?.name ?? null,
  };
}
