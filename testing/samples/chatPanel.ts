import type { ChatContext } from '#components/chat/chatContext.ts';
import type { ShownMessage } from '#components/chat/chatRoom.ts';
import { createPanelMemory } from '#components/chat/message/panelMemory.ts';
import { colorForId } from '#core/lib/colors.ts';
import { people } from './agency.ts';
import { ME } from './person.ts';

/** Written by a colleague in a task's chat. */
export function sampleMessage(fields: Partial<ShownMessage> = {}): ShownMessage {
  return {
    id: 'm1',
    message: 'The colours stay as they are.',
    company_user_id: 1002,
    user_id: 2,
    created_at: '2026-01-05 09:00:00',
    created_timezone: null,
    timestamp: Date.UTC(2026, 0, 5, 9),
    edited_at: null,
    deleted_at: null,
    is_deleted: false,
    is_bot: false,
    api_token_name: null,
    is_system: false,
    type: null,
    is_due_date: false,
    is_private: false,
    is_support: 0,
    is_external: false,
    room_type: 0,
    metadata: null,
    reply_to_id: null,
    reply_to: null,
    is_file: false,
    file_path: null,
    file_type: null,
    file_name: null,
    thumbnail: null,
    attachments: [],
    reactions: {},
    sender: '',
    sender_name: '',
    user: null,
    sender_company_user: null,
    ...fields,
  };
}

/** One of a conversation that goes on by a message a minute. */
export function messageAt(minute: number, fields: Partial<ShownMessage> = {}): ShownMessage {
  const timestamp = Date.UTC(2026, 0, 5, 9, minute);
  return sampleMessage({ id: `m${minute}`, message: `Message ${minute}`, timestamp, ...fields });
}

/** An open task chat among the people of the sample agency, in which the owner reads. */
export function sampleChat(fields: Partial<ChatContext> = {}): ChatContext {
  const done = () => Promise.resolve(true);
  const nothing = () => undefined;
  return {
    entityType: 'task',
    entityId: 'a1',
    viewerId: ME,
    conversation: { edit: done, remove: done, react: done, resend: done, discard: nothing },
    resolveSender: ({ company_user_id }) => {
      const person = people.find(({ id }) => id === company_user_id);
      return {
        name: person?.name ?? 'Unknown',
        color: person?.color ?? colorForId(company_user_id),
        imageUrl: person?.image_url ?? null,
      };
    },
    mentionUsers: people,
    roomUsers: people,
    openTask: nothing,
    openProject: nothing,
    openPicture: nothing,
    replyTo: nothing,
    focusComposer: nothing,
    showMessage: nothing,
    rain: nothing,
    memory: createPanelMemory(),
    languages: { own: 'en', company: 'en' },
    taskData: undefined,
    onDueDateAction: undefined,
    ...fields,
  };
}
