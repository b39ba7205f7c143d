/*
 * Turns a chat message into a proposed commitment and lets its author accept or decline it.
 * Capturing stores a row with status proposed and posts a system message whose metadata is a card
 * with the commitment's id. Confirming and declining both go through ownProposal, which checks who
 * answers and that no answer was given yet, and then through settle, which changes the row and
 * finds the card again by that id.
 */
import type { ChatType } from '#core/records/chat.ts';
import { type Call, found, invalid, Refusal, type Route, type Routes } from '../../call.ts';
import { serverTime } from '../../clock.ts';
import { change, nextId } from '../../rows.ts';
import { isEmpty } from '../../sentFields.ts';
import { clockIn, ownZone, todayOf } from '../../zones.ts';
import { findMessage } from '../chat/changeMessages.ts';
import { plainText } from '../chat/plainText.ts';
import { postMessage, pushMessage } from '../chat/postMessage.ts';
import type { CommitmentRow } from './planningRecords.ts';
import { promisedDay } from './promisedDay.ts';

/** Promises that somebody found in what another person wrote. They count once that person has agreed. */
export const capturedCommitments: Routes = {
  'POST commitments/from-task-message/<messageId>': capture('task'),
  'POST commitments/from-direct-message/<messageId>': capture('direct'),

  'POST commitments/<id>/confirm': {
    for: 'signed-in',
    answer(call) {
      const row = ownProposal(call);
      const sent = call.sent.due_date;
      // An empty date becomes the valid instant 0, just to get past the check below; instant is
      // then null and the suggested day stays.
      const date = new Date(isEmpty(sent) ? 0 : String(sent));
      if (Number.isNaN(date.getTime())) throw invalid({ due_date: ['That is no date.'] });
      const instant = isEmpty(sent) ? null : serverTime(date);
      // The row keeps the time on the person's own clock, while the card gets the server time of
      // the same instant.
      const due_date = instant ? clockIn(ownZone(call), instant) : row.due_date;
      settle(row, { status: 'open', due_date }, { action: 'commitment_confirmed', confirmed_due_date: instant }, call);
      return {};
    },
  },

  'POST commitments/<id>/decline': {
    for: 'signed-in',
    answer(call) {
      settle(ownProposal(call), { status: 'declined' }, { action: 'commitment_declined' }, call);
      return {};
    },
  },
};

/**
 * Builds the route for one kind of chat; a message from another kind is refused.
 */
function capture(chatType: ChatType): Route {
  return {
    for: 'staff',
    answer(call) {
      const { records, me, clock } = call;
      const message = findMessage(call.path.messageId, call);
      const maker = message.company_user_id;
      if (message.chat_type !== chatType || message.type !== null || maker === null) {
        throw new Refusal(422, 'This message cannot be captured.');
      }
      // Looks at rows of any status, so a message whose proposal was declined cannot be proposed
      // again. It comes before the check on the author, who therefore also gets this answer for a
      // message already captured.
      if (records.commitments.some((row) => row.source_message_id === message.id)) return { reused: true };
      if (maker === me.id) throw new Refusal(422, 'Others capture what you promise.');

      const description = plainText(message);
      const row: CommitmentRow = {
        id: nextId(records.commitments),
        description,
        status: 'proposed',
        due_date: promisedDay(description, todayOf(call)),
        made_by_company_user_id: maker,
        made_to_company_user_id: me.id,
        project_id: null,
        client_id: null,
        task_id: chatType === 'task' ? message.chat_id : null,
        source_message_id: message.id,
        updated_at: serverTime(clock.now()),
      };
      records.commitments.push(row);
      const card = {
        action: 'commitment_pending',
        commitment_id: row.id,
        maker_company_user_id: maker,
        witness_company_user_id: me.id,
        description,
        suggested_due_date: row.due_date,
      };
      // The card goes to the same chat and room as the message that it is about.
      const { chat_type, chat_id, room_type } = message;
      const text = `${me.name} wants to capture this as a commitment`;
      postMessage({ chat_type, chat_id, room_type }, text, { type: 'system', metadata: JSON.stringify(card) }, call);
      return { reused: false };
    },
  };
}

/** A promise that waits for the word of the person who asks. */
function ownProposal({ records, me, path }: Call): CommitmentRow {
  const row = found(
    records.commitments.find(({ id }) => String(id) === path.id),
    'Commitment',
  );
  // Another person is told 403 even when the proposal has been answered; 409 is for the author
  // alone.
  if (row.made_by_company_user_id !== me.id) throw new Refusal(403, 'Only who promised can answer this.');
  if (row.status !== 'proposed') throw new Refusal(409, 'This has been answered already.');
  return row;
}

/** Notes what became of a proposal, also on the card in its chat. */
function settle(row: CommitmentRow, fields: Partial<CommitmentRow>, card: object, call: Call): void {
  const { records, clock } = call;
  change(records.commitments, row, { ...fields, updated_at: serverTime(clock.now()) });
  for (const message of records.messages) {
    // Only system messages have their metadata parsed; the others count as having none and are
    // passed over.
    const metadata = message.type === 'system' && message.metadata ? (JSON.parse(message.metadata) as object) : {};
    if (!('commitment_id' in metadata) || metadata.commitment_id !== row.id) continue;
    // The new fields lie over the old card, so its description and suggested date stay. The search
    // ends at the first card found.
    pushMessage(change(records.messages, message, { metadata: JSON.stringify({ ...metadata, ...card }) }), call);
    return;
  }
}
