/*
 * Sample chats in plain text: a short one with a message in each special state, such as edited,
 * deleted, reacted to or not sent, and a generator for chats of any length. The generator uses
 * arithmetic instead of chance, so the same count gives the same texts and senders each time.
 */
import { ME } from '#testing/samples/person.ts';
import { talk } from './talk.ts';

/** What a task's people have said over a few days. */
export const taskTalk = talk('task', [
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
]);

const WORDS = 'The ferry runs again from Monday, so the map needs its summer harbours, prices and hours back.'.split(
  ' ',
);
/**
 * 1002 stands twice so that two messages in a row come from one person.
 */
const SENDERS = [1002, 1002, 1004, 1003, ME];

/** One to several lines each, twenty minutes apart. */
export const longTalk = (count: number) =>
  talk(
    'long',
    Array.from({ length: count }, (_, at) => {
      // Between 4 and 63 words: the first message has 4, the second 63, the third 62.
      const length = 4 + ((at * 7919) % 60);
      const words = Array.from({ length }, (_word, place) => WORDS[(at + place) % WORDS.length]);
      // The last message is 20 minutes old and the first the oldest: three messages are 60, 40 and
      // 20 minutes old.
      return [(count - at) * 20, SENDERS[(at * 31) % SENDERS.length]!, `${at + 1}. ${words.join(' ')}`] as const;
    }),
  );
