import { MESSAGES_PAGE_SIZE } from '#core/lib/chatPages.ts';
import { type Call, invalid, type Routes } from '../../call.ts';
import { serverTime } from '../../clock.ts';
import { clientRoomOf } from '../company/clientRooms.ts';
import { projectRoomsFor } from '../projects/projectRooms.ts';
import { findProject } from '../projects/projects.ts';
import { pageOfWholeSeconds } from './messagePages.ts';
import { messageRecord, readMessage } from './messages.ts';
import { namedRoom, roomToTalkIn } from './namedRoom.ts';
import { postMessage } from './postMessage.ts';
import { readChat } from './readChat.ts';
import { readableMessages } from './readsRoom.ts';

export const projectChat: Routes = {
  // The newest of all rooms that the person may read, or those before a message.
  'GET project-messages/<projectId>': {
    for: 'signed-in',
    answer(call) {
      const before = call.sent.before ? timeOf(String(call.sent.before)) : '9999';
      const messages = readableMessages(projectOf(call.path.projectId, call), call).filter(
        ({ timestamp }) => serverTime(new Date(timestamp)) < before,
      );
      return pageOfWholeSeconds(messages, MESSAGES_PAGE_SIZE, call);
    },
  },

  'POST project-messages': {
    for: 'signed-in',
    needs: ['project_id'],
    answer(call) {
      const { records, me, sent } = call;
      const project = findProject(sent.project_id, call);
      const rooms = projectRoomsFor(me, project, records);
      const room_type = roomToTalkIn(rooms, sent.room_type, clientRoomOf(project.client_id, records));
      const room = { chat_type: 'project', chat_id: project.id, room_type } as const;
      return { message: messageRecord(postMessage(room, ...readMessage(room, sent, call), call), call) };
    },
  },

  'POST project-messages/<projectId>/read': {
    for: 'signed-in',
    answer(call) {
      const { path, records } = call;
      const chat = projectOf(path.projectId, call);
      const { client_id } = findProject(chat.chat_id, call);
      readChat(chat, namedRoom(call.sent.room_type, clientRoomOf(client_id, records)), call);
      return {};
    },
  },
};

function projectOf(id: unknown, call: Call) {
  return { chat_type: 'project', chat_id: findProject(id, call).id } as const;
}

/** A time as the server writes it, also when a page sends it in ISO 8601. */
function timeOf(time: string): string {
  const date = new Date(/[TZ]/.test(time) ? time : `${time.replace(' ', 'T')}Z`);
  if (Number.isNaN(date.getTime())) throw invalid({ before: ['That is no time.'] });
  return serverTime(date);
}
