/*
 * Checks the helpers around formatted chat messages without rendering a panel: which pictures and
 * messages are shown, where a mention of a guest belongs, what links turn into, and how drafts
 * survive sending. Only the link lookup is mocked. The draft tests work on the real `unsentTexts`
 * and share one place in it, which is emptied before each test.
 */
import { beforeEach, expect, test, vi } from 'vitest';
import { getLinkPreview } from '#core/services/files.ts';
import { unsentTexts } from '#core/session/unsentTexts.ts';
import { people } from '#testing/samples/agency.ts';
import { sampleMessage } from '#testing/samples/chatPanel.ts';
import { ME } from '#testing/samples/person.ts';
import type { ChatRoom, ShownMessage } from '../chatRoom.ts';
import { previewLinks, readPreviews } from './linkPreviews.ts';
import { roomOfGuests } from './mentions.ts';
import { liftPictures } from './pictures.ts';
import { beginSending, keepTyped, refusedText, richDraftPlace, takeText, typedText } from './richDrafts.ts';
import { shownMessages } from './shownMessages.ts';
import { takeOverRefused } from './takeOverRefused.ts';

vi.mock('#core/services/files.ts', () => ({ getLinkPreview: vi.fn() }));

const A = 'https://a.test/files/one.png';
const B = 'https://b.test/two.jpg';

// A paragraph that held nothing but pictures goes with them, and a text left with only white space
// becomes empty. The last two rows come back unchanged: one isn't taken for formatted text
// although its picture has a web address, the other has a `blob:` address.
test.each<[html: string, text: string, ...pictures: string[]]>([
  [`<p>Two:</p><p><img src="${A}"><img src='${B}'></p>`, '<p>Two:</p>', A, B],
  [`<img src="${A}"> `, '', A],
  ['<p>None</p>', '<p>None</p>'],
  [`The <img src="${A}"> is too big`, `The <img src="${A}"> is too big`],
  ['<p>Cut off <img src="blob:x" title="loading"></p>', '<p>Cut off <img src="blob:x" title="loading"></p>'],
])('the pictures of %s stand above its text, each with its own address', (message, text, ...pictures) => {
  const shown = liftPictures(sampleMessage({ message }));
  expect([shown.message, ...shown.attachments.map(({ url }) => url)]).toEqual([text, ...pictures]);
});

// The ids 9 and 99 stand for somebody outside `people`. Task changes show whoever made them,
// unless their text is blank; a question shows only when `isAsked` is true.
test.each<[what: string, message: Partial<ShownMessage>, isAsked: boolean, isShown: boolean]>([
  ['a member', {}, false, true],
  ['a member known by the user alone', { company_user_id: null, user_id: people[1]!.user_id }, false, true],
  ['a stranger', { company_user_id: 9, user_id: 99 }, false, false],
  ['a change by a stranger', { company_user_id: 9, user_id: 99, type: 'task_updated' }, false, true],
  ['a change without words', { message: ' ', type: 'task_updated' }, false, false],
  ['a question to the owner', { type: 'system' }, true, true],
  ['a question to somebody else', { type: 'system' }, false, false],
])('%s', (_what, message, isAsked, isShown) => {
  expect(shownMessages([sampleMessage(message)], people, isAsked)).toHaveLength(isShown ? 1 : 0);
});

test('a ticket shows what strangers write, who are the support or its customers', () => {
  const answer = sampleMessage({ company_user_id: 9, user_id: 99 });
  // The fourth argument lets strangers through; the same message is hidden without it in the table
  // above.
  expect(shownMessages([answer], people, false, true)).toEqual([answer]);
});

test('a message that was sent just now gets the time of its day, and stays the same record', () => {
  const message = sampleMessage({ company_user_id: ME, created_at: '', timestamp: Date.UTC(2026, 0, 5, 9) });
  const [shown] = shownMessages([message], people, false);
  expect(shown!.created_at).toBe('2026-01-05T09:00:00.000Z');
  // `toBe` compares identity: a second call with the same message must return the very same
  // object, not an equal copy.
  expect(shownMessages([message], people, false)[0]).toBe(shown);
});

const room = (roomType: string, ids: readonly number[], isTicket = false): ChatRoom => ({
  roomType,
  name: roomType,
  messages: [],
  users: people.filter(({ id }) => ids.includes(id)),
  isTicket,
});
/**
 * The ticket room comes first and has the guest 1007 too, so the expected "client" shows that
 * ticket rooms are passed over.
 */
const ROOMS = [room('ticket', [1007], true), room('team', [1002]), room('client', [1007])];
const mention = (id: number) => `<p><span data-type="mention" data-id="${id}">@x</span></p>`;

// The last row has the guest's number as plain text, which is no mention.
test.each([
  ['a guest', 'team', mention(1007), 'client'],
  ['a guest in their room', 'client', mention(1007), undefined],
  ['a colleague', 'team', mention(1002), undefined],
  ['nobody', 'team', '<p>1007</p>', undefined],
])('who mentions %s in the room "%s"', (_who, current, html, expected) => {
  const here = ROOMS.find(({ roomType }) => roomType === current)!;
  // The guest's id is given as text while the users have numbers, so the match has to work across
  // both.
  expect(roomOfGuests(html, ROOMS, here, ['1007'])?.roomType).toBe(expected);
});

test('previews have the order of the links; pictures and other addresses are not asked for', async () => {
  vi.mocked(getLinkPreview).mockImplementation(async (url) => {
    // The first link answers 5 ms late. Were the links asked at once and listed as answers arrive,
    // the fast one would come before it.
    if (url.includes('slow')) await new Promise((done) => void setTimeout(done, 5));
    return url.includes('gone') ? { success: false } : { success: true, data: { title: url } };
  });
  const links = [
    'https://slow.test/',
    'https://gone.test/',
    A,
    'mailto:a@b.test',
    'javascript:x',
    'https://fast.test/',
  ];
  const { previews, files } = await previewLinks(links.map((link) => `<a href="${link}">x</a>`).join(''));
  // The link that is gone has no preview, and the picture has no title, so its address is compared
  // instead.
  expect(previews.map(({ data }) => data.title ?? data.image)).toEqual([links[0], A, links[5]]);
  expect(files.map(({ name, file_path }) => name ?? file_path)).toEqual([links[0], links[1], A, links[5]]);
  // Slow, gone and fast; the picture, `mailto:` and `javascript:` links cause no request.
  expect(getLinkPreview).toHaveBeenCalledTimes(3);
  expect(readPreviews(JSON.stringify(previews))).toHaveLength(3);
  // Unreadable text, an object instead of a list, entries without usable texts, and null all give
  // an empty list rather than an error.
  expect(['', '{}', '[1, {"data": {"title": {}}}]', null].flatMap(readPreviews)).toEqual([]);
});

const PLACE = richDraftPlace('task', 'a1', 7);
const now = () => unsentTexts.now().get(PLACE);
// Every draft test starts without a draft, whatever the one before it left there.
beforeEach(() => unsentTexts.remove(PLACE));

test('a refused text returns before what was typed since, and goes again as the same message', () => {
  keepTyped(PLACE, '<p>One</p>', '');
  const sent = takeText(PLACE, '<p>One</p>', '', '');
  const delivery = beginSending(PLACE, sent);
  // On its way, the text has a place of its own, so the composer's is free for the next one.
  expect(now()).toBeUndefined();
  keepTyped(PLACE, '<p>Two</p>', '');
  // The refusal puts "One" in front of "Two" and records it as refused, along with its id.
  delivery.end(true);
  expect(now()!.text).toBe('<p>One</p><p>Two</p>');
  expect(refusedText(now())).toEqual(sent);
  // The html equals the refused text, so `takeText` reuses the id instead of making a new one. It
  // also clears the refused mark, which is why only "Two" is left as an ordinary draft.
  expect(takeText(PLACE, sent.html, '<p>Two</p>', '')).toEqual(sent);
  expect(now()!.text).toBe('<p>Two</p>');
  expect(refusedText(now())).toBeUndefined();
});

test('a refused text moves into the conversation of a plain panel, for the same client, and what was typed since stays', async () => {
  // A draft as a refusal leaves it: the refused part opens the text, and `data` has its html and
  // message id.
  const draft = { text: '<p>One</p><p>Two</p>', client: 'c1', data: { refused: '<p>One</p>', id: 'm1' } };
  unsentTexts.keep(PLACE, draft);
  const kept = vi.fn();
  // Another task's id matches no draft here, so this call must not add to `kept`.
  await takeOverRefused('task', 'other', kept);
  await takeOverRefused('task', 'a1', kept);
  // Called once, for "a1" alone, with the refused part, its id and client; the room 7 arrives as
  // text.
  expect(kept.mock.calls).toEqual([[{ id: 'm1', text: '<p>One</p>', details: { client_id: 'c1' } }, '7']]);
  expect([now()!.text, refusedText(now())]).toEqual(['<p>Two</p>', undefined]);
});

test("the server's draft shows until something is typed, also when that is emptied again", () => {
  expect(typedText(now(), 'draft')).toBe('draft');
  keepTyped(PLACE, '<p></p>', 'draft');
  // The emptied draft remembers that it began with "draft", so that text doesn't come back.
  expect(typedText(now(), 'draft')).toBe('');
  // A different text from the server was never emptied by anybody, so it shows.
  expect(typedText(now(), 'another draft')).toBe('another draft');
  keepTyped(PLACE, '<p>Mine</p>', 'draft');
  // Once something is typed, it wins over whatever the server has.
  expect(typedText(now(), 'another draft')).toBe('<p>Mine</p>');
});
