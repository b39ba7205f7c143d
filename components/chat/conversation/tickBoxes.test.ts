/*
 * Checks what happens to ticks and edits when the text on the server is no longer the one the chat
 * shows. One variable plays the server: the stubbed `load` reads it, the stubbed `edit` writes it,
 * and a test assigns to it to act as a colleague. The conversation is opened first, so that it
 * holds the old text when the stored one changes. Fake timers drive the second look that follows a
 * saved tick.
 */
import { beforeEach, expect, test, vi } from 'vitest';
import type { ServiceFailure } from '#core/records/result.ts';
import { messageAt } from '#testing/samples/chatPanel.ts';
import { ME } from '#testing/samples/person.ts';
import { CHAT_KINDS } from './chatKinds.ts';
import { createConversation } from './createConversation.ts';

const LIST = 'To do:\n- [ ] Map\n- [ ] Prices';
const LOST: ServiceFailure = { success: false, aborted: true };

/** What the server has; none once the message is deleted. */
let text: string | undefined;
beforeEach(() => {
  vi.useFakeTimers();
  text = LIST;
  const answer = () =>
    ({ success: true, messages: text === undefined ? [] : [messageAt(0, { message: text })] }) as const;
  vi.spyOn(CHAT_KINDS.project, 'load').mockImplementation(async () => answer());
  vi.spyOn(CHAT_KINDS.project, 'edit').mockImplementation(async (_, _id, sent) => {
    text = sent;
    return { success: true };
  });
  // Vitest runs the function returned here after each test, so the fake clock doesn't leak into
  // the next one.
  return () => vi.useRealTimers();
});

async function open() {
  const chat = createConversation('project', 'p1', {
    viewer: () => ({ id: ME, name: 'Mara' }),
    shownRoom: () => 0,
    totalUnread: () => {},
  });
  chat.open();
  // Advancing by 0 lets the stubbed load settle; before that there is no `m0` to tick.
  await vi.advanceTimersByTimeAsync(0);
  return {
    tick: (line: number, isTicked = true) => chat.actions.tick('m0', line, isTicked),
    edit: (to: string) => chat.actions.edit('m0', to),
    shown: () => chat.state().messages.get('0')?.[0]?.message,
  };
}

test.each([
  ['a colleague has ticked another box', LIST.replace('[ ] Map', '[x] Map'), 'To do:\n- [x] Map\n- [x] Prices', true],
  ['a line was added above', `Today\n${LIST}`, 'Today\nTo do:\n- [ ] Map\n- [x] Prices', true],
  ['the line says something else', LIST.replace('Prices', 'Fees'), LIST.replace('Prices', 'Fees'), false],
  ['the message is deleted', undefined, undefined, false],
])('a tick changes one line of the newest text: %s', async (_, newest, after, isSaved) => {
  const { tick, shown } = await open();
  text = newest;
  expect(await tick(2)).toBe(isSaved);
  expect([text, shown()]).toEqual([after, after]);
});

test('an edited text keeps the boxes that others have ticked meanwhile, but for lines that its author changed', async () => {
  const { edit, shown } = await open();
  text = LIST.replaceAll('[ ]', '[x]');
  expect(await edit('Today:\n- [ ] Fees\n\n- [ ] Map')).toBe(true);
  expect([text, shown()]).toEqual(['Today:\n- [ ] Fees\n\n- [x] Map', text]);
});

test('a tick whose answer is lost is saved once, or told as failed', async () => {
  const { tick, shown } = await open();
  const { edit } = CHAT_KINDS.project;
  // The text is stored although the answer says otherwise, so a second `edit` call would mean that
  // the tick was sent twice.
  vi.mocked(edit).mockImplementationOnce(async (_, _id, sent) => {
    text = sent;
    return LOST;
  });
  expect(await tick(1)).toBe(true);
  expect(edit).toHaveBeenCalledOnce();
  // From here on nothing is stored either: the box for Prices has to go back, while the one for
  // Map stays ticked.
  vi.mocked(edit).mockResolvedValue(LOST);
  expect(await tick(2)).toBe(false);
  expect(shown()).toBe('To do:\n- [x] Map\n- [ ] Prices');
});

test('a tick that a colleague overwrites in the same moment is saved again; a box that they clear stays so', async () => {
  const { tick, shown } = await open();
  const theirs = LIST.replace('[ ] Prices', '[x] Prices');
  await tick(1);
  text = theirs;
  // Longer than the 2000 ms after which a saved tick is looked at again.
  await vi.advanceTimersByTimeAsync(5000);
  expect([text, shown()]).toEqual(['To do:\n- [x] Map\n- [x] Prices', text]);

  await tick(1, false);
  await tick(1);
  // Now the stored text differs from the saved one in the Map box alone. In the first round Prices
  // had changed as well, which told an overwritten tick from a cleared box.
  text = theirs;
  await vi.advanceTimersByTimeAsync(5000);
  expect([text, shown()]).toEqual([theirs, theirs]);
});
