import type { ShownMessage } from '#components/chat/chatRoom.ts';
import { present } from '#core/lib/clock.ts';
import { sampleMessage } from '#testing/samples/chatPanel.ts';
import { ME } from '#testing/samples/person.ts';

const MINUTE = 60_000;
const toServerTime = (time: number) => new Date(time).toISOString().slice(0, 19).replace('T', ' ');

/** Minutes ago, the sender, the text and what else there is to it. */
type Line = readonly [ago: number, sender: number, text: string, more?: Partial<ShownMessage>];

const LINES: readonly Line[] = [
  [4300, 1004, 'On the coast the pins still overlap when I zoom in. Can the radius follow the zoom?'],
  [4292, 1002, 'Yes. I would go from 60 pixels far out to 20 close up.'],
  [4291, 1002, 'The colours stay as they are.'],
  [4290, 1002, 'Theo Okafor was added to the task', { type: 'system' }],
  [
    4000,
    1002,
    'harbour.png',
    { is_file: true, file_type: 'image/png', file_path: new URL('/apple-touch-icon.png', location.href).href },
  ],
  [3990, 1004, 'Much better. The ferry stops can be read again.', { reactions: { '👍': [ME, 1002], '🎉': [1002] } }],
  [1500, 1002, 'Left to do:\n- [x] Radius for each zoom level\n- [x] No jump while zooming\n- [ ] Old tablets'],
  [1490, ME, '@Theo Okafor please keep the old radius for the printed map.', { edited_at: '2026-01-05 09:00:00' }],
  [1489, ME, 'Page 4 has the sizes.'],
  [1480, 1002, '', { deleted_at: '2026-01-05 09:00:00' }],
  [30, 1004, 'This one goes live together with the shop: [#KES]'],
  [25, 1002, 'Good.'],
  [3, ME, 'And the two islands stay apart at every zoom.', { delivery: 'not sent' }],
];

/** What a task's people have said over a few days. */
export const taskTalk: readonly ShownMessage[] = LINES.map(([ago, company_user_id, message, more], at) => {
  const timestamp = present() - ago * MINUTE;
  return sampleMessage({
    id: `t${at}`,
    company_user_id,
    message,
    created_at: toServerTime(timestamp),
    timestamp,
    ...more,
  });
});

const WORDS = 'The ferry runs again from Monday, so the map needs its summer harbours, prices and hours back.'.split(
  ' ',
);
const SENDERS = [1002, 1002, 1004, 1003, ME];

/** One to several lines each, twenty minutes apart. */
export const longTalk = (count: number): readonly ShownMessage[] =>
  Array.from({ length: count }, (_, at) => {
    const words = Array.from({ length: 4 + ((at * 7919) % 60) }, (_word, place) => WORDS[(at + place) % WORDS.length]);
    const timestamp = present() - (count - at) * 20 * MINUTE;
    return sampleMessage({
      id: `l${at + 1}`,
      company_user_id: SENDERS[(at * 31) % SENDERS.length]!,
      message: `${at + 1}. ${words.join(' ')}`,
      created_at: toServerTime(timestamp),
      timestamp,
    });
  });
