/*
 * Checks the requests that the chat kinds make, not what they return. A stubbed fetch answers with
 * an empty object, and the tests compare the body of its last call with the expected fields.
 */
import { beforeEach, expect, test, vi } from 'vitest';
import type { ChatType } from '#core/records/chat.ts';
import { startSession } from '#core/session/session.ts';
import { sampleUserData } from '#testing/samples/person.ts';
import { CHAT_KINDS } from './chatKinds.ts';

const server = vi.fn<typeof fetch>(async () => Response.json({}));
beforeEach(() => {
  vi.stubGlobal('fetch', server.mockClear());
  startSession(sampleUserData());
});

/** What the last request has told the server. */
function told(): Readonly<Record<string, unknown>> {
  const body = server.mock.lastCall![1]!.body;
  // Values of a form body come back as text, so 201 is read as '201', while JSON keeps the number.
  return typeof body === 'string' && body.startsWith('{')
    ? (JSON.parse(body) as Record<string, unknown>)
    : Object.fromEntries(new URLSearchParams(String(body)));
}

const FILE = { url: 'https://files.test/plan.png', thumbnail: null, type: 'image/png', name: 'plan.png' };

// Room '201' becomes the number 201, 'client' stays text as it has none, and '-1' also sets
// `is_support` to 1.
test.each<[ChatType, string, object]>([
  ['task', '201', { id: 'm1', room_type: 201, is_support: 0 }],
  ['task', 'client', { id: 'm1', room_type: 'client', is_support: 0 }],
  ['task', '-1', { id: 'm1', room_type: -1, is_support: 1 }],
  ['project', '201', { room_type: 201 }],
  ['invoice', '1', { room_type: 1 }],
  ['timer', '0', { room_type: 0 }],
  ['direct', '0', {}],
])(
  'a message in the chat of a %s goes to its room %s, with its file and what it answers',
  async (type, room, where) => {
    await CHAT_KINDS[type].send(7, { id: 'm1', text: 'Hi', room, replyToId: 'm0', attachments: [FILE] });
    // Falls back to the whole body where the fields are not nested under `invoice_message`.
    const { invoice_message: message = told() } = told();
    // Extra fields pass, so the empty object for 'direct' checks nothing about its room.
    expect(message).toMatchObject({ message: 'Hi', reply_to_id: 'm0', attachments: [{ url: FILE.url }], ...where });
  },
);

test.each([
  ['task', '201', 201],
  ['project', '201', '201'],
] as const)('reading a room of a %s leaves the others unread', async (type, room, room_type) => {
  await CHAT_KINDS[type].markRead(7, room);
  expect(told()).toEqual({ room_type });
});
