/*
 * Builds the request cases for messages on a timer.
 */
import * as timerMessages from '../timerMessages.ts';
import { json, sends } from './sends.ts';
import { attachment } from './specimens.ts';

/**
 * Also the base of reply.
 */
const text = { timer_id: 9, message: 'Yes & no', room_type: 0 };
/**
 * Adds the quoted message and the shared attachment.
 */
const reply = { ...text, reply_to_id: 'message-4', attachments: [attachment] };

/**
 * markTimerMessagesRead posts without a body, so its row has no third entry, unlike one with
 * json({}).
 */
export const requests = sends(timerMessages, {
  getTimerMessages: [[[9], 'GET timer-messages/9']],
  sendTimerMessage: [
    [[text], 'POST timer-messages', json(text)],
    [[reply], 'POST timer-messages', json(reply)],
  ],
  updateTimerMessage: [[['message-4', { message: 'No' }], 'PUT timer-messages/message-4', json({ message: 'No' })]],
  deleteTimerMessage: [[['message-4'], 'DELETE timer-messages/message-4']],
  markTimerMessagesRead: [[[9], 'POST timer-messages/9/read']],
});
