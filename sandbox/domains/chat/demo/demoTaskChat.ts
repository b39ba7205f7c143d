/*
 * Builds the sample rows for the chat of task 7, spread over the agency's room, the client's room
 * and the AI room. Each call to messageRows takes the chat, a room, the id of its first message
 * and a list of lines that give time, author, text and, where needed, extra fields. The ids run on
 * from block to block, and replies in here as well as the read positions in demoChats name them as
 * plain strings. Adding or removing a line therefore shifts what those strings point at.
 */
import { AI_ROOM } from '#core/records/chat.ts';
import type { Days } from '../../../daysFrom.ts';
import { AGENCY, KESTREL, taskId, who } from '../../../demoIds.ts';
import type { MessageRow } from '../chatRecords.ts';
import { messageRows } from '../messageRows.ts';
import { demoFile } from './demoFile.ts';

const { mara, priya, theo, sam } = who;

/** The conversation about task 7: every kind of message that a chat can hold. */
export function demoTaskChat(days: Days): MessageRow[] {
  // The const assertion keeps chat_type as the literal 'task' instead of a wide string, so the
  // object fits the chat type that messageRows expects.
  const chat = { chat_type: 'task', chat_id: taskId(7) } as const;
  // Spread into a line as its extra fields. The author stays theo, so is_bot and the token name
  // are what tell these messages from the ones he typed himself.
  const agent = { is_bot: true, api_token_name: 'Coding agent' };

  // The first block has eleven lines, 701 to 711, so the next one begins at 712, then come 716 and
  // 720. The reply to '704' means the picture of the clusters, and the one to '723' the question
  // about the budget. The blocks are sorted by room and not by time: 715 was sent at 17:20, while
  // 716 behind it was sent at 10:00 on the same day.
  return [
    ...messageRows(chat, AGENCY, 701, [
      [
        days.at(-3, '09:12'),
        priya,
        'On the coast the pins still overlap when I zoom in. Can the radius follow the zoom?',
      ],
      [days.at(-3, '09:20'), theo, 'Yes. I would go from 60 pixels far out to 20 close up.'],
      [days.at(-3, '09:21'), null, 'Theo Okafor was added to the task', { type: 'system', room_type: 0 }],
      [days.at(-3, '14:05'), theo, 'clusters-on-the-coast.png', demoFile('clusters-on-the-coast.png', 'image/png')],
      [
        days.at(-3, '14:09'),
        priya,
        'Much better. The ferry stops can be read again.',
        { reply_to_id: '704', reactions: { '👍': [mara, theo], '🎉': [theo] } },
      ],
      [
        days.at(-2, '08:50'),
        theo,
        'Left to do:\n- [x] Radius for each zoom level\n- [x] No jump while zooming\n- [ ] Numbers above 99\n- [ ] Old tablets',
      ],
      [days.at(-2, '09:02'), mara, '@Theo Okafor please keep the old radius for the printed map.'],
      [days.at(-2, '09:06'), theo, 'Good point. Print keeps its 40 pixels.', { edited_at: days.at(-2, '09:08') }],
      [days.at(-2, '09:30'), theo, 'Wrong chat, sorry.', { deleted_at: days.at(-2, '09:31') }],
      [days.at(-2, '11:30'), mara, 'trail-map-brief.pdf', demoFile('trail-map-brief.pdf', 'application/pdf')],
      [
        days.at(-2, '15:45'),
        priya,
        `This one goes live together with [#${taskId(2)}:Rebuild the trail-finder map with clustered pins].`,
      ],
    ]),
    ...messageRows(chat, KESTREL, 712, [
      [days.at(-2, '16:10'), priya, 'Hello Sam, the new map groups the trails as you zoom out. Does that suit you?'],
      [days.at(-1, '08:25'), sam, 'It does. One wish: the two islands should never share a cluster.'],
      [
        days.at(-1, '08:40'),
        priya,
        'Understood, the islands stay apart at every zoom.',
        { reactions: { '❤️': [sam] } },
      ],
      [days.at(-1, '17:20'), sam, 'Can the islands also keep their own colour?'],
    ]),
    ...messageRows(chat, AI_ROOM, 716, [
      [days.at(-1, '10:00'), theo, 'At which zoom levels do clusters of a single pin remain?'],
      [
        days.at(-1, '10:01'),
        theo,
        '<p>At levels <strong>13</strong> and <strong>14</strong>, on 41 of 640 trails.</p>',
        agent,
      ],
      [days.at(-1, '10:04'), theo, 'Draw those as plain pins.'],
      [days.at(-1, '10:09'), theo, '<p>Done. Two tests cover it.</p>', agent],
    ]),
    ...messageRows(chat, AGENCY, 720, [
      [days.at(-1, '16:12'), theo, 'From the whole coast to one bay it now zooms smoothly on my phone.'],
      [
        days.at(-1, '16:30'),
        priya,
        `<p>On the old tablet too. <span data-type="mention" data-id="${mara}" data-label="Mara Lindqvist">@Mara Lindqvist</span>, do you want to see it before Kestrel does?</p>`,
      ],
      [days.at(-1, '16:41'), mara, 'Yes, today after lunch.'],
      [days.ago(3 * 3600), priya, 'Sam asks whether the islands can keep their own colour. Is that in the budget?'],
      [days.ago(2 * 3600), theo, 'Half an hour. The colours are already in the map style.', { reply_to_id: '723' }],
      [days.ago(50 * 60), priya, '@Mara Lindqvist is that a yes? I would answer Sam today.'],
    ]),
  ];
}
