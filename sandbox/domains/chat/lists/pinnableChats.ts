import type { PinnedChat } from '#core/records/chatEntry.ts';
import type { Call } from '../../../call.ts';
import type { ChatPinRow } from '../chatRecords.ts';
import { directChatRecord } from '../directChats.ts';
import { readsRoom } from '../readsRoom.ts';
import { invoiceChats, projectChats, taskChats, timerChats } from './listedChats.ts';
import { type Talk, talks } from './talks.ts';

type Reader = Pick<Call, 'records' | 'me'>;
type Names = Omit<PinnedChat, 'chat_type' | 'chat_id' | 'room_type'>;
type Found = readonly [id: string, news: Talk['news'], names: Names];

/** Finds what the list of pinned chats says of one; none when the person may not read it. */
export function pinnableChats(reader: Reader): (pin: ChatPinRow) => PinnedChat | undefined {
  const lists = new Map<ChatPinRow['chat_type'], readonly Found[]>();
  return ({ chat_type, chat_id, room_type }) => {
    if (!Object.hasOwn(LISTS, chat_type)) return undefined;
    const list = lists.get(chat_type) ?? LISTS[chat_type](reader);
    lists.set(chat_type, list);
    const chat = list.find(([id]) => id === chat_id);
    const type = chat_type === 'group' ? 'direct' : chat_type;
    if (!chat || (room_type !== null && !readsRoom({ chat_type: type, chat_id, room_type }, reader))) return undefined;
    const [, news, names] = chat;
    return {
      chat_type,
      chat_id: type === 'direct' || type === 'timer' ? Number(chat_id) : chat_id,
      room_type,
      ...names,
      num_unread_messages: room_type === null ? news.num_unread_messages : (news.unread_by_room[room_type] ?? 0),
      last_task_message_created_at:
        room_type === null ? news.last_message_at : (news.last_message_at_by_room[room_type] ?? null),
    };
  };
}

const LISTS: Readonly<Record<ChatPinRow['chat_type'], (reader: Reader) => readonly Found[]>> = {
  task: (reader) => taskChats(reader).map(({ chat, news, entry }) => [chat.chat_id, news, namesOf(entry)]),
  project: (reader) =>
    projectChats(reader).map(({ chat, news, entry }) => {
      return [chat.chat_id, news, { ...namesOf(entry), title: entry.name, project_name: entry.name }];
    }),
  invoice: (reader) =>
    invoiceChats(reader).map(({ chat, news, entry }) => {
      return [chat.chat_id, news, { ...namesOf(entry), title: `#${chat.chat_id}`, invoice_number: entry.invoice_id }];
    }),
  timer: (reader) =>
    timerChats(reader).map(({ chat, news, entry: { task, project } }) => {
      return [chat.chat_id, news, { title: task?.title ?? null, project_name: project?.name ?? null }];
    }),
  direct: directChats,
  group: directChats,
};

function namesOf({
  title,
  project_name,
  acronym,
  client_name,
  client_color,
  client_company_id,
  owner_company_id,
  owner_company_name,
}: Names): Names {
  const companies = { client_company_id, owner_company_id, owner_company_name };
  return { title, project_name, acronym, client_name, client_color, ...companies } as Names;
}

function directChats(reader: Reader): Found[] {
  const { records, me } = reader;
  const talkIn = talks(reader);
  return records.directChats
    .filter((row) => row.members.includes(me.id))
    .map((row) => {
      const { display_name, active_members } = directChatRecord(row, reader);
      const participants = active_members
        .filter((member) => member.company_user_id !== me.id)
        .map(({ company_user_id: id, company_user: { name, color, user } }) => {
          return { id, name, color, avatar: user.image_url };
        });
      const chat = { chat_type: 'direct', chat_id: String(row.id) } as const;
      return [chat.chat_id, talkIn(chat, () => true).news, { title: row.name, display_name, participants }];
    });
}
