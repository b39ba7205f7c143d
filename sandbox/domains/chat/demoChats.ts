/*
 * Puts together the chat records that the sandbox starts with: messages, direct chats, read
 * positions and one pin. The messages are collected first, from the blocks written here, from
 * demoTaskChat and from demoActivity, because the read positions are then worked out from the
 * finished list. Each position names a message by its id, so the ids, the positions and the unread
 * counts that chatLists.test.ts expects hang together. Whoever adds a message at the end of a room
 * that somebody has read to the end makes it unread for them, unless the position moves too.
 */
import { AI_ROOM, SUPPORT_ROOM } from '#core/records/chat.ts';
import { serverTime } from '../../clock.ts';
import type { Days } from '../../daysFrom.ts';
import { AGENCY, KESTREL, projectId, taskId, TICKETS, who } from '../../demoIds.ts';
import type { Chat, ChatPlaceRow, ChatRecords } from './chatRecords.ts';
import { conversation } from './conversation.ts';
import { demoActivity } from './demoActivity.ts';
import { demoTaskChat } from './demoTaskChat.ts';

const { mara, priya, lena, theo, sam } = who;

/**
 * Times are taken from the days that are passed in, so the conversations keep their distance from
 * today whenever the sandbox starts.
 */
export function demoChats(days: Days): ChatRecords {
  const task = (n: number): Chat => ({ chat_type: 'task', chat_id: taskId(n) });
  const trailFinder: Chat = { chat_type: 'project', chat_id: projectId(1) };
  // An invoice chat goes by the number that is printed on the invoice, here 1012, which is also
  // what the invoice routes look up.
  const invoice: Chat = { chat_type: 'invoice', chat_id: '1012' };
  const timer: Chat = { chat_type: 'timer', chat_id: '2' };
  // The id of a direct chat is a number in its own row but a string in its messages. directChat.ts
  // converts it in the same way, and without that the messages would not be matched to their chat.
  const direct = (id: number): Chat => ({ chat_type: 'direct', chat_id: String(id) });

  // The number after the room is the id of the first line, and the others count up from it: the
  // five lines of direct chat 1 are 101 to 105. Where a chat has two rooms, the second block goes
  // on where the first one ends, as 304 follows 303 for the project. Keep the ranges apart, since
  // a position is looked up by the id alone, across all chats.
  const messages = [
    ...conversation(direct(1), 0, 101, [
      [days.at(-1, '12:05'), priya, 'Are you in the studio on Thursday?'],
      [days.at(-1, '12:11'), mara, 'From ten on. Shall we go through the invoices then?'],
      [days.ago(45 * 60), mara, 'I will choose the harbour picture in the next two days.'],
      // Asks Mara whether that was a promise.
      [
        days.ago(40 * 60),
        priya,
        'Priya Nair wants to capture this as a commitment',
        {
          type: 'system',
          metadata: JSON.stringify({
            action: 'commitment_pending',
            commitment_id: 6,
            maker_company_user_id: mara,
            witness_company_user_id: priya,
            description: 'Choose the harbour picture for the homepage',
            suggested_due_date: `${days.day(2)} 17:00:00`,
          }),
        },
      ],
      [days.ago(35 * 60), priya, 'And for Thursday: I bring the list of what is still open.'],
    ]),
    ...conversation(direct(2), 0, 201, [
      [days.at(-5, '09:00'), mara, 'A small group for the map, so that the project chat stays quiet.'],
      [days.at(-5, '09:04'), theo, 'Good idea.', { reactions: { '🙌': [mara, priya] } }],
      [days.at(-4, '13:30'), priya, 'Tomorrow at ten: a look at the clusters together?'],
    ]),
    ...conversation(trailFinder, AGENCY, 301, [
      [days.at(-6, '10:15'), mara, 'The beta opens in six weeks. Everything before that is in the task list.'],
      [days.at(-6, '10:40'), theo, 'Offline copies will be the tight one. I begin with them.'],
      [days.at(-2, '10:02'), priya, 'Kestrel has counted: 640 trails, 12 of them closed this winter.'],
    ]),
    ...conversation(trailFinder, KESTREL, 304, [
      [days.at(-2, '10:20'), priya, 'Hello Sam, could you mark the closed trails in the list?'],
      [days.at(-1, '15:08'), sam, 'Done. The Otter Loop opens again in spring.'],
    ]),
    ...conversation(invoice, 0, 401, [
      [
        days.at(-3, '11:00'),
        mara,
        'Mara Lindqvist sent the invoice',
        {
          type: 'system',
          metadata: JSON.stringify({
            action: 'invoice_sent',
            subject: 'Invoice 1012 from Northlight Studio',
            body: '<p>Hello,</p><p>here is our invoice for last month. Thank you for the good work together.</p>',
            invoice_link: '/invoice/1012',
          }),
        },
      ],
      [days.at(-3, '11:04'), priya, 'They pay by check, so it may take a week.'],
      [days.ago(5 * 3600), priya, 'Birch would like to see their order number on it: 4471.'],
    ]),
    ...conversation(invoice, 1, 404, [
      [days.at(-3, '11:10'), mara, 'The lamp photos are on this invoice, as we agreed by phone.'],
    ]),
    ...conversation(timer, 0, 501, [
      [days.ago(25 * 60), priya, 'Which holidays are still missing? Once they are in, I can review this.'],
    ]),
    ...conversation(task(2), AGENCY, 601, [
      [days.at(-1, '13:15'), theo, 'The list beside the map now follows the zoom.'],
      [days.at(-1, '13:40'), mara, 'Lovely. Only the ferry stops are missing then.'],
    ]),
    ...conversation(task(6), AGENCY, 603, [
      [days.at(-1, '09:50'), mara, 'Birch has confirmed the prices up to page 12. The rest comes this week.'],
    ]),
    ...demoTaskChat(days),
    // What a bot writes shows a dot and does not count as unread.
    ...conversation(task(8), AGENCY, 801, [
      [
        days.ago(6 * 3600),
        theo,
        'Three pages of this kind took 14, 17 and 12 hours last year.',
        { is_bot: true, api_token_name: 'Coding agent' },
      ],
    ]),
    ...conversation(task(TICKETS[0]), SUPPORT_ROOM, 811, [
      [days.at(-2, '14:20'), mara, '<p>Invoice 1004 is paid, and the list still calls it open.</p>'],
      [days.at(-1, '09:05'), lena, '<p>Thank you. I can see it and am looking for the cause.</p>'],
      [days.ago(4 * 3600), lena, '<p>Found it. The list is right again after you reload the page.</p>'],
    ]),
    ...conversation(task(TICKETS[1]), SUPPORT_ROOM, 814, [
      [days.at(-19, '10:00'), lena, '<p>Open the client and click on the coloured dot beside the name.</p>'],
      [days.at(-19, '10:12'), mara, '<p>That was easy. Thank you!</p>'],
    ]),
    ...demoActivity(days),
  ];

  // Searches the whole list, including what demoTaskChat added, and takes the first message with
  // that id. An id that no message has throws while the records are being built, so a mistyped
  // position shows at once. A position of null is never looked up: it stays null in last_seen_at
  // as well, for somebody who has read nothing in that room.
  const sentAt = (id: string) => messages.find((message) => message.id === id)!.timestamp;
  /** How far each member has read one room. */
  const places = (chat: Chat, room_type: number, seen: Readonly<Record<number, string | null>>) =>
    Object.entries(seen).map(([member, last_seen_message_id]): ChatPlaceRow => ({
      ...chat,
      room_type,
      company_user_id: Number(member),
      follows: true,
      last_seen_message_id,
      last_seen_at: last_seen_message_id && serverTime(new Date(sentAt(last_seen_message_id))),
    }));

  // Some positions stop short on purpose. In task 7 mara has read up to 722 and 714, which leaves
  // 723 to 725 and 715 unread, three and one. With 105, 403, 501, 812 and 813 that makes her nine.
  // The bot's message 801 is unread too, but stays out of the count. Theo lacks 203, 303 and 725,
  // which makes three. The pin has null as its room, so it stands for the whole chat of task 7 and
  // not for one room.
  return {
    messages,
    directChats: [
      { id: 1, type: 'direct', name: null, created_at: days.at(-300), members: [mara, priya] },
      { id: 2, type: 'group', name: 'Trail map', created_at: days.at(-5, '08:59'), members: [mara, priya, theo] },
    ],
    chatPlaces: [
      ...places(direct(1), 0, { [mara]: '104', [priya]: '105' }),
      ...places(direct(2), 0, { [mara]: '203', [priya]: '203', [theo]: '202' }),
      ...places(trailFinder, AGENCY, { [mara]: '303', [priya]: '303', [theo]: '302' }),
      ...places(trailFinder, KESTREL, { [mara]: '305', [priya]: '305', [sam]: '305' }),
      ...places(invoice, 0, { [mara]: '402', [priya]: '403' }),
      ...places(invoice, 1, { [mara]: '404', [priya]: '404' }),
      ...places(timer, 0, { [mara]: null, [priya]: '501' }),
      ...places(task(2), AGENCY, { [mara]: '602', [theo]: '602' }),
      ...places(task(6), AGENCY, { [mara]: '603' }),
      ...places(task(7), AGENCY, { [mara]: '722', [priya]: '725', [theo]: '724' }),
      ...places(task(7), KESTREL, { [mara]: '714', [priya]: '715', [sam]: '715' }),
      ...places(task(7), AI_ROOM, { [mara]: '719', [theo]: '719' }),
      ...places(task(8), AGENCY, { [mara]: null, [theo]: '801' }),
      ...places(task(TICKETS[0]), SUPPORT_ROOM, { [mara]: '811', [lena]: '813' }),
      ...places(task(TICKETS[1]), SUPPORT_ROOM, { [mara]: '815', [lena]: '815' }),
    ],
    messageReports: [],
    chatPins: [{ company_user_id: mara, ...task(7), room_type: null }],
  };
}
