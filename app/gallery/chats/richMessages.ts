/*
 * Sample chats whose messages carry HTML, pictures, a file, a mention, a link preview and system
 * notes. Each is built by talk when the module loads, so the times count back from that moment and
 * do not move on later. Lines keep the order they are written in, oldest first.
 */
import { ME } from '#testing/samples/person.ts';
import { talk } from './talk.ts';

/**
 * Made absolute against the page's address, so importing this module needs a browser's location.
 */
const PICTURE = new URL('/apple-touch-icon.png', location.href).href;
const SECOND_PICTURE = new URL('/csv_file_preview.png', location.href).href;

/**
 * Ages are in minutes: 20,200 is 14 days and 40 minutes, well before the oldest line of the team's
 * chat at 4300, just under 3 days.
 */
export const olderTalk = talk('older', [
  [20_200, 1004, '<p>The first sketch of the map is in the folder.</p>'],
  [20_190, ME, '<p>Thanks, I will look at it <em>tomorrow</em>.</p>'],
]);

export const teamTalk = talk('team', [
  [
    4300,
    1002,
    "Theo Okafor changed 'detail' to A map of 640 trails that finds the right one for today.",
    { type: 'task_updated' },
  ],
  [4200, 1002, `<p>Two ways to draw the islands:</p><p><img src="${PICTURE}"> <img src="${SECOND_PICTURE}"></p>`],
  [
    4190,
    ME,
    '<p>The first one. For [#KES] we need:</p><ul><li><p>a <strong>radius</strong> per zoom level</p></li><li><p>numbers above 99</p></li></ul>',
  ],
  [
    4100,
    1003,
    'trail-map-brief.pdf',
    { is_file: true, file_path: 'demo/trail-map-brief.pdf', file_type: 'application/pdf' },
  ],
  [
    1500,
    1002,
    '<p><span data-type="mention" data-id="1001" data-label="Mara Lindqvist">@Mara Lindqvist</span> the map style is described <a href="https://example.test/style">here</a>.</p>',
    {
      metadata: JSON.stringify([
        {
          success: true,
          data: { title: 'Map style', description: 'Colours, lines and type of all our maps.', icon: PICTURE },
        },
      ]),
    },
  ],
  [30, ME, 'Written as plain text:\n- 13 < 14\n- [ ] old tablets'],
  [20, 1002, 'The due date of this task has passed.', { type: 'system', is_due_date: true }],
]);

export const clientTalk = talk('client', [
  [2900, 1007, '<p>When can we see the new map?</p>'],
  [2880, ME, '<p>On Thursday.</p>'],
]);

export const ticketTalk = talk('ticket', [[600, 1002, '<p>We have moved the tiles to another server.</p>']]);
