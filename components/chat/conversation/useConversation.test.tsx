/*
 * Runs the conversation hook inside the app against a small server made of an array, for the chat
 * kinds each test needs. Pages are cut from that array and sent messages are appended to it, while
 * a queue of troubles and a switch for a dead network decide what goes wrong. Tests act through
 * the hook, through live events put into the app store, or by changing the array behind the hook's
 * back. They then compare what the rooms show with what is stored, above all that nothing is lost,
 * doubled or needlessly replaced.
 */
import { act, screen } from '@testing-library/react';
import { beforeEach, expect, test, vi } from 'vitest';
import { present } from '#core/lib/clock.ts';
import type { ChatMessage, ChatType, RoomId } from '#core/records/chat.ts';
import type { ServiceFailure } from '#core/records/result.ts';
import { startSession } from '#core/session/session.ts';
import { unsentTexts } from '#core/session/unsentTexts.ts';
import type { AppStore } from '#core/store/createAppStore.ts';
import { renderHookInApp } from '#testing/renderInApp.tsx';
import { messageAt } from '#testing/samples/chatPanel.ts';
import { ME, sampleUserData } from '#testing/samples/person.ts';
import { type Answer, CHAT_KINDS, type Outgoing, type Page } from './chatKinds.ts';
import { openOutbox } from './outbox.ts';
import { useConversation } from './useConversation.ts';

/**
 * Says nothing about whether the server has stored the message, unlike a refusal, which settles
 * that it has not.
 */
const LOST: ServiceFailure = { success: false, aborted: true };
const REFUSED: ServiceFailure = { success: false, status: 422, message: 'Not like this.' };

const FILE = { url: 'https://files.test/plan.png', thumbnail: null, type: 'image/png', name: 'plan.png' };

/** What the server has, and what becomes of the next messages that are sent. */
let stored: ChatMessage[];
/**
 * Only the last of these stores the message; to the sender it looks the same as `dies`.
 */
let troubles: ('refuses' | 'dies' | 'loses the answer')[];
let isDown: boolean;

/**
 * Gives the 20 messages before `end`, and a way to the page before them. With 50 stored, the pages
 * are 30 to 49, 10 to 29 and 0 to 9, and the last has no `older`. Whether the network is down is
 * asked anew for each page.
 */
function pageBefore(end: number): Answer<Page> {
  if (isDown) return LOST;
  const start = Math.max(0, end - 20);
  return {
    success: true,
    messages: stored.slice(start, end),
    older: start > 0 ? () => Promise.resolve(pageBefore(start)) : undefined,
  };
}

function store(message: Outgoing, keepsId: boolean): Answer<{ stored: ChatMessage }> {
  // While the network is down the queue stays untouched, so its troubles meet the messages sent
  // afterwards.
  const trouble = isDown ? 'dies' : troubles.shift();
  if (trouble === 'refuses') return REFUSED;
  if (trouble === 'dies') return LOST;
  // Where the server keeps the sender's id, a repeated one finds the message already stored and
  // adds nothing. Elsewhere each send makes a new message, so it is the client that has to avoid
  // doubles.
  const known = stored.find(({ id }) => keepsId && id === message.id);
  const made = messageAt(stored.length, {
    ...(keepsId && { id: message.id }),
    message: message.text,
    timestamp: present() + stored.length,
    company_user_id: ME,
    room_type: Number(message.room),
    reply_to_id: message.replyToId ?? null,
    attachments: message.attachments,
  });
  if (!known) stored.push(made);
  // The only trouble that gets this far is the lost answer: the message is stored by now, but its
  // sender isn't told.
  return trouble ? LOST : { success: true, stored: known ?? made };
}

beforeEach(() => {
  startSession(sampleUserData());
  for (const place of unsentTexts.now().keys()) unsentTexts.remove(place);
  stored = Array.from({ length: 5 }, (_, number) => messageAt(number));
  troubles = [];
  isDown = false;
  for (const kind of Object.values(CHAT_KINDS)) {
    vi.spyOn(kind, 'load').mockImplementation(() => Promise.resolve(pageBefore(stored.length)));
    // Each kind's own flag decides whether the server keeps the ids it is sent, so tests that run
    // over all kinds cover both ways.
    vi.spyOn(kind, 'send').mockImplementation((_, message) =>
      Promise.resolve(store(message, kind.takesOurIds === true)),
    );
  }
});

/**
 * Plays a live event by putting it where the app store holds the newest message. The default task
 * is the one that `open` shows.
 */
const receive = (appStore: AppStore, message: ChatMessage, task_id = '7') =>
  act(() => appStore.setItem('newMessage', { ...message, item_type: 'TASK_MESSAGE', task_id, _receivedAt: 0 }));

async function open(type: ChatType = 'direct') {
  const view = renderHookInApp(() => useConversation(type, 7));
  // Waits for the first page, since `news` counts on the five older messages being in place.
  await vi.waitFor(() => expect(view.result.current.isLoading).toBe(false));
  const { result } = view;
  return {
    ...view,
    /** What the first room shows after the five messages of before. */
    news: () =>
      (result.current.messages.get('0') ?? [])
        .slice(5)
        .map(({ message, delivery }) => (delivery ? `${message} (${delivery})` : message)),
    send: (text: string) => act(() => result.current.send({ text }, 0)),
    resendAll: () =>
      act(async () => {
        // The list is taken before anything goes out, so each unsent message is tried once, all at
        // the same time.
        const unsent = [...result.current.messages.values()].flat().filter(({ delivery }) => delivery);
        await Promise.all(unsent.map(({ id }) => result.current.resend(id)));
      }),
  };
}

const KINDS = ['task', 'project', 'invoice', 'timer', 'direct'] as const;

test.each(KINDS)(
  'what the server of a %s chat did not take, or did not answer, is there once in the end',
  async (type) => {
    const first = await open(type);
    // The first `ok` is refused and not stored; the second is stored, but its answer is lost.
    troubles = ['refuses', 'loses the answer'];
    // Nobody waits for the one before, and some are the same.
    const more = { replyTo: stored[0], attachments: [FILE] };
    const texts = ['ok', 'ok', 'ok', 'Bye'];
    await act(() => Promise.all(texts.map((text) => first.result.current.send({ text, ...more }, 0))));
    // The last two would overtake the one without an answer.
    expect(first.news()).toEqual(['ok (not sent)', 'ok (not sent)', 'ok (not sent)', 'Bye (not sent)']);
    // Four messages are marked as not sent, but only two toasts appear: the server's own words for
    // the refusal and the general text for the lost answer.
    expect((await screen.findAllByRole('status')).map(({ textContent }) => textContent)).toEqual([
      'Not like this.',
      'Failed to send message',
    ]);
    first.unmount();

    // The reopened chat finds one `ok` on the server and must match it with just one of the three
    // equal texts. Two of them and `Bye` remain unsent.
    const again = await open(type);
    await vi.waitFor(() => expect(again.news().filter((text) => text === 'ok (not sent)')).toHaveLength(2));
    // A failed round of resending must leave the same three messages waiting, none dropped and
    // none doubled.
    isDown = true;
    await again.resendAll();
    expect(again.news().filter((text) => text.endsWith('(not sent)'))).toHaveLength(3);
    isDown = false;
    await again.resendAll();
    // Sorted, because the texts that go again need not arrive in the order of writing.
    expect(again.news().toSorted()).toEqual(['Bye', 'ok', 'ok', 'ok']);
    // The lengths have to match as well, so this also proves that exactly four messages were
    // stored, each with its reply and its file.
    expect(stored.slice(5)).toMatchObject(texts.map(() => ({ reply_to_id: 'm0', attachments: [FILE] })));
    expect(unsentTexts.now().size).toBe(0);
  },
);

test('what was refused in one view and goes again from another one shows in both', async () => {
  const dialog = await open('task');
  const drawer = await open('task');
  const draft = { id: 'm99', text: 'Hi' };
  troubles = ['refuses'];
  await act(() => dialog.result.current.post(draft, 0));
  // The second view takes over the refused draft under the same id, sends it, and the first view
  // has to learn of it too.
  act(() => drawer.result.current.keepRefused(draft, 0));
  await drawer.resendAll();
  await vi.waitFor(() => expect([dialog.news(), drawer.news()]).toEqual([['Hi'], ['Hi']]));
});

/** Leaves a message behind as a page does that is closed while it sends. */
function leaveMessage(leftAt: number): void {
  // The state of a request under way: not failed, but perhaps arrived. Only `leftAt` differs
  // between the tests, as it tells how long ago the page was closed.
  openOutbox('direct', 7).keep({
    id: 'temp-1',
    text: 'Hi',
    room: '0',
    sender: ME,
    senderName: 'Mara',
    sentAt: present(),
    replyTo: null,
    attachments: [],
    hasFailed: false,
    mayHaveArrived: true,
    leftAt,
    after: 0,
    others: [],
  });
}

test('what a page was sending when it was closed can be sent again', async () => {
  leaveMessage(0);
  const { news, resendAll } = await open();
  expect(news()).toEqual(['Hi (sending)']);
  // The message first counts as still sending; it can be sent again only once that has been given
  // up, which takes longer than the usual wait of `waitFor`.
  await vi.waitFor(() => expect(news()).toEqual(['Hi (not sent)']), 3000);
  await resendAll();
  expect(news()).toEqual(['Hi']);
});

test('what a slow server is still storing when its page is back is not sent a second time', async () => {
  leaveMessage(present() - 3000);
  const { news, resendAll } = await open();
  await vi.waitFor(() => expect(news()).toEqual(['Hi (not sent)']), 3000);
  // The page is cut before the message is stored, so the first look misses it. Only a further look
  // can find it and prevent a second `Hi`.
  vi.mocked(CHAT_KINDS.direct.load).mockImplementationOnce(async () => {
    const before = pageBefore(stored.length);
    stored.push(messageAt(stored.length, { message: 'Hi', company_user_id: ME, timestamp: present() }));
    return before;
  });
  await resendAll();
  expect(news()).toEqual(['Hi']);
  expect(CHAT_KINDS.direct.send).not.toHaveBeenCalled();
});

test('what is sent from elsewhere is there at once, and stays', async () => {
  const [here, there] = [await open(), await open()];
  let answer = () => {};
  // Holds the request open until the test calls `answer`. The server gives the message its own id
  // here, so the waiting copy can't be matched by id.
  vi.mocked(CHAT_KINDS.direct.send).mockImplementationOnce(
    (_, message) => new Promise((resolve) => (answer = () => resolve(store(message, false)))),
  );
  act(() => void there.result.current.send({ text: 'Hi' }, 0));
  expect(here.news()).toEqual(['Hi (sending)']);
  // The sending view goes away in the middle of its request; the other one must still get the
  // outcome.
  there.unmount();
  // Until `send` has been called, `answer` is still the empty function and calling it would do
  // nothing.
  await vi.waitFor(() => expect(CHAT_KINDS.direct.send).toHaveBeenCalled());
  await act(async () => answer());
  expect(here.news()).toHaveLength(1);
  await vi.waitFor(() => expect(here.news()).toEqual(['Hi']));
});

test('whoever was away for 100 messages misses none, and nothing that stayed the same is drawn again', async () => {
  const { result, store: appStore } = await open('task');
  const before = result.current.messages.get('0')!;
  // A hundred new messages are five times what one page holds, so a reload that reads only the
  // newest page would leave a gap.
  for (let number = 5; number < 105; number++) stored.push(messageAt(number));
  stored.splice(4, 1); // taken away meanwhile
  receive(appStore, stored.at(-1)!); // the first that the new connection brings
  // Five held messages and the live one: the gap between them is still open until the reload.
  expect(result.current.messages.get('0')).toHaveLength(6);
  await act(async () => result.current.reload());
  const now = result.current.messages.get('0')!;
  expect(now.map(({ id }) => id)).toEqual(stored.map(({ id }) => id));
  // Messages that did not change must remain the same objects, not just equal ones, or they would
  // be drawn again.
  expect(before.slice(0, 4).every((message, at) => message === now[at])).toBe(true);
  await act(async () => result.current.reload());
  expect(result.current.messages.get('0')).toBe(now);

  stored.push(messageAt(200));
  isDown = true;
  // A failed reload must not take away what is already shown, nor put a failure in its place.
  await act(async () => result.current.reload());
  expect(result.current).toMatchObject({ failure: undefined, isLoading: false });
  expect(result.current.messages.get('0')).toBe(now);
});

test('older pages go on where the last one ended, each message into its own room', async () => {
  // Every third message belongs to room 201, so each page of 20 mixes both rooms and has to be
  // split up.
  stored = Array.from({ length: 50 }, (_, number) => messageAt(number, { room_type: number % 3 === 0 ? 201 : 0 }));
  const { result } = await open('project');
  const held = () => [...result.current.messages.values()].flat().length;
  isDown = true;
  expect(await act(() => result.current.loadOlder(201))).toBe(false);
  await screen.findByText("Couldn't load earlier messages");
  isDown = false;
  // Each pass checks first and then loads. The pass at 50 asks once more although nothing older is
  // left.
  for (const [count, hasOlder] of [
    [20, true],
    [40, true],
    [50, false],
  ] as const) {
    expect([held(), result.current.hasOlder(201)]).toEqual([count, hasOlder]);
    await act(() => result.current.loadOlder(201));
  }
  const client = stored.filter(({ room_type }) => room_type === 201).map(({ id }) => id);
  expect(result.current.messages.get('201')!.map(({ id }) => id)).toEqual(client);

  stored.push(messageAt(60, { room_type: 201 }), messageAt(61, { room_type: 201, company_user_id: ME }));
  // Reloading twice shows that a message already counted as unread isn't counted again. Of the two
  // new ones only the colleague's counts, hence 1.
  await act(async () => result.current.reload());
  await act(async () => result.current.reload());
  expect(result.current.unread).toEqual(new Map([['201', 1]])); // no live event has brought it
  const markRead = vi.spyOn(CHAT_KINDS.project, 'markRead').mockResolvedValue({ success: true });
  act(() => result.current.markRead(201));
  expect(markRead).toHaveBeenCalledExactlyOnceWith(7, '201');
  expect(result.current.unread.size).toBe(0);

  await act(() => result.current.send({ text: 'For the client' }, 201));
  expect(stored.at(-1)).toMatchObject({ message: 'For the client', room_type: 201 });
  expect(result.current.messages.get('201')!.at(-1)).toMatchObject({ message: 'For the client' });
});

test('what happens while a page is on its way is newer than the page', async () => {
  let answer = () => {};
  // The page is cut when it is asked for and handed over later, so it knows nothing of the events
  // in between and still has `m3` whole.
  vi.mocked(CHAT_KINDS.task.load).mockImplementation(() => {
    const page = pageBefore(stored.length);
    return new Promise((resolve) => (answer = () => resolve(page)));
  });
  const { result, store: appStore } = renderHookInApp(() => useConversation('task', 7));
  receive(appStore, messageAt(9));
  receive(appStore, messageAt(9)); // servers may tell it twice
  receive(appStore, messageAt(10, { company_user_id: ME })); // the echo of one's own
  receive(appStore, messageAt(11), '8');
  const deletion = {
    item_type: 'TASK_MESSAGE_DELETED',
    task_id: '7',
    message_id: 'm3',
    deleted_at: '2026-01-05 10:00:00',
  };
  // The deletion arrives before the message it is about. It has to be remembered, or the late page
  // would bring the text back.
  act(() => appStore.setItem('deletedMessage', { ...deletion, _receivedAt: 0 }));
  await act(async () => answer());
  // A deleted message keeps its place with an empty text, which is shown here by its id. Messages
  // 10 and 11 are missing: one is the person's own echo, the other belongs to task 8.
  expect(result.current.messages.get('0')!.map(({ id, message }) => message || `${id} deleted`)).toEqual([
    'Message 0',
    'Message 1',
    'Message 2',
    'm3 deleted',
    'Message 4',
    'Message 9',
  ]);
  // Message 9 came twice but counts once.
  expect(result.current.unread).toEqual(new Map([['0', 1]]));
  // With the room on screen, the one unread message is cleared too, not just the new one kept from
  // counting.
  act(() => appStore.setItem('activeChatRoom', 0));
  receive(appStore, messageAt(12)); // read as it comes
  expect(result.current.unread.size).toBe(0);
});

test.each(KINDS)('what the server of a %s chat refuses to change is put back, that message alone', async (type) => {
  const { result } = await open(type);
  const kind = CHAT_KINDS[type];
  const before = result.current.messages.get('0')!;
  // The answers are used in the order of the calls: `m1` is refused and `m2` accepted.
  vi.spyOn(kind, 'edit').mockResolvedValueOnce(REFUSED).mockResolvedValueOnce({ success: true });
  vi.spyOn(kind, 'remove').mockResolvedValueOnce(REFUSED).mockResolvedValueOnce({ success: true });
  await act(async () => {
    // All three changes are under way together. Putting back a copy of the whole list after a
    // refusal would also undo the accepted edit of `m2`.
    const answers = [
      result.current.edit('m1', 'Wrong'),
      result.current.edit('m2', 'Right'),
      result.current.remove('m3'),
    ];
    expect(await Promise.all(answers)).toEqual([false, true, false]);
  });
  const now = result.current.messages.get('0')!;
  expect(now.map(({ message }) => message)).toEqual(['Message 0', 'Message 1', 'Right', 'Message 3', 'Message 4']);
  // The untouched message must still be the same object after the others were changed and put
  // back.
  expect(now[4]).toBe(before[4]);
  await screen.findByText('Not like this.');

  await act(() => result.current.remove('m3'));
  const left = result.current.messages.get('0')!.map(({ message }) => message);
  // Kinds with `dropsDeleted` lose the row; the others keep it with an empty text.
  expect(left).toEqual(['Message 0', 'Message 1', 'Right', ...(kind.dropsDeleted ? [] : ['']), 'Message 4']);
});

test.each<[ChatType, string, (RoomId | undefined)[]]>([
  ['invoice', '0', [0, '0', '']],
  ['invoice', '1', [1, '1', 'client', 'external', 201]],
  ['task', '-1', ['ticket', -1]],
  ['project', 'client', ['client', 1]],
  ['project', '201', [201, '201']],
  ['direct', '0', [0, 5]],
])('%s chats have a room %s', (type, room, roomTypes) => {
  // Numbers, text and names for the same room must end in one key, or its messages would be spread
  // over several lists. In direct chats even 5 leads to room 0.
  for (const roomType of roomTypes) expect(CHAT_KINDS[type].roomOf(roomType!)).toBe(room);
});

test.each([
  [403, 'task', 'no access'],
  [404, 'task', 'not found'],
  [500, 'task', undefined],
  [403, 'project', undefined],
] as const)('a reload that fails with %s closes a %s: %s', async (status, type, kind) => {
  const { result } = await open(type);
  // The chat has loaded before, so this failure meets messages already on screen. Only 403 and 404
  // of a task replace them; a 500, or a 403 of a project, leaves the chat open.
  vi.mocked(CHAT_KINDS[type].load).mockResolvedValueOnce({ success: false, status });
  await act(async () => result.current.reload());
  expect(result.current.failure?.kind).toBe(kind);
});
