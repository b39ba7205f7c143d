import * as projectMessages from '../projectMessages.ts';
import { form, json, query, sends } from './sends.ts';
import { attachment } from './specimens.ts';

const text = { project_id: 'project-1', message: 'Yes & no', room_type: 0 };
const reply = { ...text, room_type: 101, reply_to_id: 'message-4', attachments: [attachment] };

export const requests = sends(projectMessages, {
  sendProjectMessage: [
    [[text], 'POST project-messages', json(text)],
    [[reply], 'POST project-messages', json(reply)],
  ],
  getProjectMessages: [[['project-1'], 'GET project-messages/project-1']],
  getOlderProjectMessages: [
    [['project-1', '2026-03-02 10:00:00'], 'GET project-messages/project-1', query({ before: '2026-03-02 10:00:00' })],
  ],
  reactToProjectMessage: [[['message-4', '👍🏽'], 'POST project-messages/message-4/reactions', form({ emoji: '👍🏽' })]],
  markProjectMessagesRead: [
    [['project-1'], 'POST project-messages/project-1/read'],
    [['project-1', 0], 'POST project-messages/project-1/read', form({ room_type: '0' })],
  ],
});
