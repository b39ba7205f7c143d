/*
 * Answers the requests about a project's chat: reading it in pages, posting to it and marking it
 * as read. Each handler first resolves the project through findProject, then leaves storing,
 * events and read places to the helpers shared with other chats. Rooms may be sent by name, so the
 * client's room is looked up before a name is turned into a number.
 */
import { MESSAGES_PAGE_SIZE } from '#core/lib/chatPages.ts';
import { type Call, invalid, type Routes } from '../../call.ts';
import { projectRoomsFor } from '../projects/projectRooms.ts';
import { findProject } from '../projects/projects.ts';
import { pageOfWholeSeconds } from './messagePages.ts';
import { messageRecord, readMessage } from './messages.ts';
import { clientRoomIn, namedRoom, refuseForOthers, roomToTalkIn } from './namedRoom.ts';
import { postMessage } from './postMessage.ts';
import { readChat } from './readChat.ts';
import { readableMessages } from './readsRoom.ts';

export const projectChat: Routes = {
  // The newest of all rooms that the person may read, or those before a message.
  'GET project-messages/<projectId>': {
    for: 'signed-in',
    answer(call) {
      // Without `before` the end is Infinity, so every timestamp passes and the newest page comes
      // out.
      const end = call.sent.before ? secondOf(String(call.sent.before)) : Infinity;
      const messages = readableMessages(projectOf(call.path.projectId, call), call);
      // The filter drops the whole second in which `before` falls. A page that broke off within a
      // second would therefore lose the rest of it on the next request.
      return pageOfWholeSeconds(
        messages.filter(({ timestamp }) => timestamp < end),
        MESSAGES_PAGE_SIZE,
        call,
      );
    },
  },

  'POST project-messages': {
    for: 'signed-in',
    needs: ['project_id'],
    answer(call) {
      const { records, me, sent } = call;
      const project = findProject(sent.project_id, call);
      const rooms = projectRoomsFor(me, project, records);
      const room_type = roomToTalkIn(rooms, sent.room_type, clientRoomIn('project', project.id, records));
      // This and readMessage run ahead of postMessage, so a request refused here leaves no message
      // and sends no event.
      refuseForOthers(sent, project.client_id);
      const room = { chat_type: 'project', chat_id: project.id, room_type } as const;
      return { message: messageRecord(postMessage(room, ...readMessage(room, sent, call), call), call) };
    },
  },

  'POST project-messages/<projectId>/read': {
    for: 'signed-in',
    answer(call) {
      const chat = projectOf(call.path.projectId, call);
      const clientRoom = clientRoomIn('project', chat.chat_id, call.records);
      // When no room results, null makes readChat mark all rooms that the person may read.
      readChat(chat, namedRoom(call.sent.room_type, clientRoom), call);
      return {};
    },
  },
};

function projectOf(id: unknown, call: Call) {
  return { chat_type: 'project', chat_id: findProject(id, call).id } as const;
}

/** When the second of a `created_at` begins, in milliseconds. Pages may send it in ISO 8601. */
function secondOf(time: string): number {
  // A time without T or Z is taken as UTC: "2026-03-02 10:00:05" becomes "2026-03-02T10:00:05Z".
  const instant = Date.parse(/[TZ]/.test(time) ? time : `${time.replace(' ', 'T')}Z`);
  // NaN would compare false with every timestamp and look like an empty chat, hence the error.
  if (Number.isNaN(instant)) throw invalid({ before: ['That is no time.'] });
  return Math.floor(instant / 1000) * 1000;
}
