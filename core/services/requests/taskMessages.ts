/*
 * Builds the request cases for task chat: loading, sending, reading marks, reactions and reports.
 * The message samples grow from one base object, so a change to it reaches the reply and the
 * picture as well.
 */
import * as taskMessages from '../taskMessages.ts';
import { form, json, query, sends } from './sends.ts';

/**
 * Its room_type and is_support are 0, which must reach the server and not be dropped as empty.
 */
const text = {
  id: 'uuid-1',
  task_id: 'task-1',
  thread_id: 'task-1',
  message: 'Yes & no',
  room_type: 0,
  company_user_id: 12,
  timestamp: 1772445600000,
  is_support: 0,
} as const;
/**
 * The spread comes first so that room_type -1 and is_support 1 replace the zeros of text. metadata
 * is already JSON text and stays a string inside the body.
 */
const reply = {
  ...text,
  room_type: -1,
  is_support: 1,
  user_id: 2,
  metadata: '{"links":[]}',
  reply_to_id: 'message-4',
  attachments: [
    { url: 'a/plan.pdf', file_path: 'a/plan.pdf', thumbnail: null, type: 'application/pdf', name: 'plan.pdf' },
  ],
} as const;
/**
 * Keeps the zeros of text and adds the file fields.
 */
const picture = {
  ...text,
  file_path: 'a/b.png',
  thumbnail: 'a/b-s.png',
  is_file: true,
  file_type: 'image/png',
} as const;
/**
 * Has no id or room_type.
 */
const draft = {
  task_id: 'task-1',
  thread_id: 'task-1',
  message: 'Yes',
  company_user_id: 12,
  timestamp: 1772445600000,
};

/**
 * A null room becomes the word "null" in the path. markTaskSeen must tell 0 from a missing room: 0
 * gives room_type 0, no argument gives {}. A report without a reason still sends reason ''.
 */
export const requests = sends(taskMessages, {
  getTaskMessagesInitial: [
    [['task-1', 101], 'GET tasks/task-1/messages-initial/101'],
    [['task-1', null], 'GET tasks/task-1/messages-initial/null'],
  ],
  getOlderTaskMessages: [
    [['task-1', 0, 1772445600000], 'GET tasks/task-1/messages-initial/0', query({ before: '1772445600000' })],
  ],
  getMoreTaskMessages: [[['task-1', 'message-4'], 'GET more_messages/task-1/task-1', query({ id: 'message-4' })]],
  sendTaskMessage: [
    [[text], 'POST new_task_messages', json(text)],
    [[reply], 'POST new_task_messages', json(reply)],
    [[picture], 'POST new_task_messages', json(picture)],
  ],
  sendTaskDraftMessage: [[[draft], 'POST new_task_draft_messages', json(draft)]],
  markTaskSeen: [
    [['task-1'], 'POST tasks/task-1/mark-seen', json({})],
    [['task-1', 0], 'POST tasks/task-1/mark-seen', json({ room_type: 0 })],
  ],
  markAllTaskMessagesRead: [[[], 'POST task-messages/mark-all-read', json({})]],
  markBotMessagesRead: [[[], 'POST task-messages/mark-bot-read', json({})]],
  reactToTaskMessage: [[['message-4', '👍🏽'], 'POST task-messages/message-4/reactions', form({ emoji: '👍🏽' })]],
  reportTaskMessage: [
    [['message-4', 'Spam & more'], 'POST task-messages/message-4/report', form({ reason: 'Spam & more' })],
    [['message-4'], 'POST task-messages/message-4/report', form({ reason: '' })],
  ],
  deleteTaskMessage: [[['message-4'], 'DELETE message/message-4']],
  clearUnreadMessageCount: [[['task-1'], 'GET clear_unread_message_count/task-1']],
});
