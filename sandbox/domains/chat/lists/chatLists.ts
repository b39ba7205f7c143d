/*
 * Answers the requests for the lists of chats by kind, and for the total of unread messages. The
 * functions in listedChats collect what the person may read, the routes filter it by the fields
 * that the page sent, and narrowed then applies the person's own wishes and sorts. Tasks, projects
 * and invoices are cut into pages last, so the number of pages fits the filtered list; timers come
 * in one piece.
 */
import type { Call, Routes } from '../../../call.ts';
import { pageOf } from '../../../rows.ts';
import { isYes } from '../../../sentFields.ts';
import { preferencesOf } from '../../settings/preferences.ts';
import { isOfChat } from '../chatPlaces.ts';
import { totalUnread } from '../totalUnread.ts';
import { unreadActivity } from '../unread.ts';
import { invoiceChats, type Listed, projectChats, taskChats, timerChats } from './listedChats.ts';

const PAGE_SIZE = 30;
const LARGEST_PAGE = 100;

/** The chats that somebody may read, those with the newest message first. */
export const chatLists: Routes = {
  'GET new-chats/unread-counts': {
    for: 'signed-in',
    answer: ({ records, me }) => ({
      total_unread_messages: totalUnread(records, me),
      unread_notification_exist: unreadActivity(records, me).length > 0,
    }),
  },

  'GET new-chats/tasks': {
    for: 'signed-in',
    answer(call) {
      const { records, me, sent } = call;
      // A filter that the page leaves out or sends empty lets every task through.
      const isAsked = ({ entry }: ReturnType<typeof taskChats>[number]) =>
        (!sent.project_id || entry.project_id === sent.project_id) && (!sent.status || entry.status === sent.status);
      // Tasks in which nobody has written are left out, as with invoices below, whereas projects
      // are listed even without a message.
      const talkedIn = taskChats(call).filter(({ messages }) => messages.length > 0);
      const { entries, last_page } = pageOfChats(talkedIn.filter(isAsked), call);
      // The total covers all chats of the person, whatever filter or page was asked for.
      return { tasks: entries, last_page, total_unread_messages: totalUnread(records, me) };
    },
  },

  'GET new-chats/projects': {
    for: 'signed-in',
    answer(call) {
      const { records, sent } = call;
      const statusOf = (id: string) => records.projects.find((row) => row.id === id)!.status;
      const chats = projectChats(call).filter(({ entry }) => !sent.status || statusOf(entry.id) === sent.status);
      return { projects: pageOfChats(chats, call).entries };
    },
  },

  'GET new-chats/invoices': {
    for: 'signed-in',
    answer(call) {
      const { status } = call.sent;
      const talkedIn = invoiceChats(call).filter(({ messages }) => messages.length > 0);
      return {
        invoices: pageOfChats(
          talkedIn.filter(({ entry }) => !status || entry.status === status),
          call,
        ).entries,
      };
    },
  },

  'GET new-chats/timers': {
    for: 'signed-in',
    answer: (call) => ({ timers: narrowed(timerChats(call), call).map(({ entry }) => entry) }),
  },
};

function pageOfChats<Entry extends { readonly last_message_at?: string | null }>(
  chats: readonly Listed<Entry>[],
  call: Call,
) {
  // A size that is missing, 0 or not a number becomes 30, and 250 is cut down to 100.
  const size = Math.min(LARGEST_PAGE, Number(call.sent.page_size) || PAGE_SIZE);
  const { rows, last_page } = pageOf(narrowed(chats, call), call.sent.page_number, size);
  return { entries: rows.map(({ entry }) => entry), last_page };
}

/** To those with unread messages when a page asks for them, and to one's own when the person wants no others. */
function narrowed<Entry>(chats: readonly Listed<Entry>[], { records, me, sent }: Call): Listed<Entry>[] {
  const followed = records.chatPlaces.filter((place) => place.company_user_id === me.id && place.follows);
  const isMine = ({ chat }: Listed<Entry>) => followed.some(isOfChat(chat));
  const wantsMine = preferencesOf(me, records).chat_visibility === 'participating';
  // Messages that do not count, such as those of bots, make a chat new only in the mode 'any'.
  const isNew = ({ news }: Listed<Entry>) =>
    news.num_unread_messages > 0 || (sent.unread_mode === 'any' && news.has_quiet_unread);
  // A chat without messages gets 0 and so sinks to the end of the list.
  const lastAt = ({ messages }: Listed<Entry>) => messages.at(-1)?.timestamp ?? 0;
  // The filter makes a new array, so sorting in place does not disturb the list that was passed
  // in.
  return chats
    .filter((chat) => (!wantsMine || isMine(chat)) && (!isYes(sent.show_only_unread) || isNew(chat)))
    .sort((a, b) => lastAt(b) - lastAt(a));
}
