import { invoiceNumber } from '#testing/samples/invoice.ts';
import * as invoiceMessages from '../invoiceMessages.ts';
import { form, json, query, sends } from './sends.ts';
import { attachment } from './specimens.ts';

const number = invoiceNumber('1001');
const text = {
  invoice_id: number,
  message: '<p>Yes</p>',
  company_user_id: 12,
  timestamp: 1772445600000,
  metadata: '[]',
};
const reply = {
  invoice_id: number,
  message: 'Yes & no',
  room_type: 0,
  reply_to_id: 'message-4',
  attachments: [attachment],
};

export const requests = sends(invoiceMessages, {
  getInvoiceMessages: [[[number], 'GET invoice-messages/1001']],
  getMoreInvoiceMessages: [[[number, 'message-4'], 'GET more-invoice-messages/1001', query({ id: 'message-4' })]],
  sendInvoiceMessage: [
    [[text], 'POST invoice-messages', json({ invoice_message: text })],
    [[reply], 'POST invoice-messages', json({ invoice_message: reply })],
  ],
  reactToInvoiceMessage: [[['message-4', '👍🏽'], 'POST invoice-messages/message-4/reactions', form({ emoji: '👍🏽' })]],
  markInvoiceMessagesRead: [[[number], 'POST invoice-messages/1001/read']],
});
