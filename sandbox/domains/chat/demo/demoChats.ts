import { AI_ROOM, SUPPORT_ROOM } from '#core/records/chat.ts';
import { serverTime } from '../../../clock.ts';
import type { Days } from '../../../daysFrom.ts';
import { AGENCY, KESTREL, projectId, taskId, TICKETS, who } from '../../../demoIds.ts';
import type { Chat, ChatPlaceRow, ChatRecords } from '../chatRecords.ts';
import { messageRows, type Line } from '../messageRows.ts';
import { demoActivity } from './demoActivity.ts';
import { demoProjectChat } from './demoProjectChat.ts';
import { demoTaskChat } from './demoTaskChat.ts';

const { mara, priya, lena, theo, sam } = who;

/** The card of a promise that a witness has found in a message. */
function promise(
  at: string,
  witness: number,
  card: { readonly action: string; readonly [field: string]: unknown },
): Line {
  const name = witness === priya ? 'Priya Nair' : 'Theo Okafor';
  const metadata = JSON.stringify({ witness_company_user_id: witness, ...card });
  return [at, witness, `${name} wants to capture this as a commitment`, { type: 'system', metadata }];
}

export function demoChats(days: Days): ChatRecords {
  const task = (n: number): Chat => ({ chat_type: 'task', chat_id: taskId(n) });
  const trailFinder: Chat = { chat_type: 'project', chat_id: projectId(1) };
  const invoice: Chat = { chat_type: 'invoice', chat_id: '1012' };
  const timer: Chat = { chat_type: 'timer', chat_id: '2' };
  const direct = (id: number): Chat => ({ chat_type: 'direct', chat_id: String(id) });

  const messages = [
    ...messageRows(direct(1), 0, 101, [
      [days.at(-1, '12:05'), priya, 'Are you in the studio on Thursday?'],
      [days.at(-1, '12:11'), mara, 'From ten on. Shall we go through the invoices then?'],
      [days.ago(45 * 60), mara, 'I will choose the harbour picture in the next two days.'],
      // Asks Mara whether that was a promise.
      promise(days.ago(40 * 60), priya, {
        action: 'commitment_pending',
        commitment_id: 6,
        maker_company_user_id: mara,
        description: 'Choose the harbour picture for the homepage',
        suggested_due_date: days.at(2, '17:00'),
      }),
      [days.ago(35 * 60), priya, 'And for Thursday: I bring the list of what is still open.'],
    ]),
    ...messageRows(direct(2), 0, 201, [
      [days.at(-5, '09:00'), mara, 'A small group for the map, so that the project chat stays quiet.'],
      [days.at(-5, '09:04'), theo, 'Good idea.', { reactions: { '🙌': [mara, priya] } }],
      [days.at(-4, '13:30'), priya, 'Tomorrow at ten: a look at the clusters together?'],
      [days.at(-4, '13:41'), theo, 'I will be there. The numbers above 99 follow by then.'],
      promise(days.at(-4, '13:42'), priya, {
        action: 'commitment_confirmed',
        commitment_id: 7,
        maker_company_user_id: theo,
        description: 'The numbers above 99 follow by then',
        confirmed_due_date: days.at(-3, '10:00'),
      }),
      [days.at(-4, '13:50'), priya, 'We could print the map once, to see it on paper.'],
      promise(days.at(-4, '13:51'), theo, {
        action: 'commitment_declined',
        commitment_id: 8,
        maker_company_user_id: priya,
        description: 'Print the map once, to see it on paper',
      }),
    ]),
    ...demoProjectChat(days),
    ...messageRows(invoice, 0, 401, [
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
    ...messageRows(invoice, 1, 404, [
      [days.at(-3, '11:02'), mara, 'The lamp photos are on this invoice, as we agreed by phone.'],
    ]),
    ...messageRows(timer, 0, 501, [
      [days.ago(25 * 60), priya, 'Which holidays are still missing? Once they are in, I can review this.'],
    ]),
    ...messageRows(task(1), 0, 599, [
      [
        days.at(-1, '08:00'),
        null,
        'This task is past its due date. Do you want to adjust the due date?',
        { type: 'system', is_due_date: true },
      ],
    ]),
    ...messageRows(task(2), AGENCY, 601, [
      [days.at(-1, '13:15'), theo, 'The list beside the map now follows the zoom.'],
      [days.at(-1, '13:40'), mara, 'Lovely. Only the ferry stops are missing then.'],
    ]),
    ...messageRows(task(6), AGENCY, 603, [
      [days.at(-1, '09:50'), mara, 'Birch has confirmed the prices up to page 12. The rest comes this week.'],
    ]),
    ...demoTaskChat(days),
    // What a bot writes shows a dot and does not count as unread.
    ...messageRows(task(8), AGENCY, 801, [
      [
        days.ago(6 * 3600),
        theo,
        'Three pages of this kind took 14, 17 and 12 hours last year.',
        { is_bot: true, api_token_name: 'Coding agent' },
      ],
    ]),
    ...messageRows(task(TICKETS[0]), SUPPORT_ROOM, 811, [
      [days.at(-2, '14:20'), mara, '<p>Invoice 1004 is paid, and the list still calls it open.</p>'],
      [days.at(-1, '09:05'), lena, '<p>Thank you. I can see it and am looking for the cause.</p>'],
      [days.ago(4 * 3600), lena, '<p>Found it. The list is right again after you reload the page.</p>'],
    ]),
    ...messageRows(task(TICKETS[1]), SUPPORT_ROOM, 814, [
      [days.at(-19, '10:00'), lena, '<p>Open the client and click on the coloured dot beside the name.</p>'],
      [days.at(-19, '10:12'), mara, '<p>That was easy. Thank you!</p>'],
    ]),
    ...demoActivity(days),
  ];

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

  return {
    messages,
    directChats: [
      { id: 1, type: 'direct', name: null, created_at: days.at(-300), members: [mara, priya] },
      { id: 2, type: 'group', name: 'Trail map', created_at: days.at(-5, '08:59'), members: [mara, priya, theo] },
    ],
    chatPlaces: [
      ...places(direct(1), 0, { [mara]: '104', [priya]: '105' }),
      ...places(direct(2), 0, { [mara]: '207', [priya]: '207', [theo]: '205' }),
      ...places(trailFinder, AGENCY, { [mara]: '307', [priya]: '307', [theo]: '306' }),
      ...places(trailFinder, KESTREL, { [mara]: '322', [priya]: '324', [sam]: '324' }),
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
