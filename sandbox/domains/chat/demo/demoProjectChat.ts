import type { Days } from '../../../daysFrom.ts';
import { AGENCY, KESTREL, projectId, taskId, who } from '../../../demoIds.ts';
import type { MessageRow } from '../chatRecords.ts';
import { messageRows } from '../messageRows.ts';
import { demoFile } from './demoFile.ts';

const { mara, priya, theo, sam, tomas } = who;

/** The conversation about the trail finder: the team's own room, and the one with the client. */
export function demoProjectChat(days: Days): MessageRow[] {
  const chat = { chat_type: 'project', chat_id: projectId(1) } as const;
  return [
    ...messageRows(chat, AGENCY, 301, [
      [days.at(-6, '10:15'), mara, 'The beta opens in six weeks. Everything before that is in the task list.'],
      [days.at(-6, '10:40'), theo, 'Offline copies will be the tight one. I begin with them.'],
      [
        days.at(-2, '08:52'),
        theo,
        'clusters-on-the-coast.png',
        { ...demoFile('clusters-on-the-coast.png', 'image/png'), reactions: { '🎉': [mara, priya] } },
      ],
      [
        days.at(-2, '09:05'),
        mara,
        `This goes live with [#${taskId(2)}:Rebuild the trail-finder map with clustered pins], as in [#NOR].`,
      ],
      [days.at(-2, '10:02'), priya, 'Kestrel has counted: 640 trails, 12 of them closed this winter.'],
      [days.at(-2, '10:03'), priya, 'trails-2026.csv', demoFile('trails-2026.csv', 'text/csv')],
      [
        days.at(-1, '14:20'),
        tomas,
        'I can draw the closed ones today, until 6 PM.',
        { created_timezone: 'Europe/Lisbon' },
      ],
    ]),
    ...messageRows(chat, KESTREL, 321, [
      [days.at(-2, '10:20'), priya, 'Hello Sam, could you mark the closed trails in the list?'],
      [days.at(-1, '15:08'), sam, 'Done. The Otter Loop opens again in spring.'],
      // Unread.
      [days.at(-1, '16:02'), sam, 'Est-ce que les deux îles peuvent garder leur couleur ?'],
      [days.at(-1, '16:03'), sam, 'Our friends in Brittany ask. They print every map for the hut wardens.'],
    ]),
  ];
}
