/*
 * Checks the path of an emoji from a message's text, through the notes of what a panel has shown,
 * to the browser's storage. The looks in the second test share one set of notes, so their order
 * matters.
 */
import { expect, test } from 'vitest';
import { sampleMessage } from '#testing/samples/chatPanel.ts';
import { ME } from '#testing/samples/person.ts';
import { emojisOf } from './emojisOf.ts';
import { newEmojis, watchNothing } from './newEmojis.ts';
import { rainPlace, rememberRain } from './rainMemory.ts';

test.each([
  ['Done 🎉🎉, see ❤️', ['🎉', '🎉', '❤️']],
  ['🇫🇷 👩‍💻 👍🏽', ['🇫🇷', '👩‍💻', '👍🏽']],
  ['2 of 3 * #4', []],
])('emojis of "%s"', (text, emojis) => expect(emojisOf(text)).toEqual(emojis));

test('only what others send or react with while the person looks is new', () => {
  const now = Date.UTC(2026, 0, 5, 9);
  const watched = watchNothing();
  const look = (messages: Parameters<typeof newEmojis>[1]['messages'], place = 'a') =>
    newEmojis(watched, { place, messages, viewerId: ME, now }).arrived;
  const message = (id: string, text: string, more = {}) =>
    sampleMessage({ id, message: text, timestamp: now - 2000, ...more });

  // The very first look lets nothing fall: what is there already counts as old.
  const first = message('1', '🙌', { reactions: { '👀': [7] } });
  expect(look([first])).toEqual([]);
  const party = [first, message('2', '🎉')];
  expect(look(party)).toEqual(['🎉']);
  // Message 2 is still the last and known, so the older text is not searched, and the reaction
  // came with a message unknown until now.
  expect(look([message('0', '🔥', { reactions: { '✅': [7] } }), ...party])).toEqual([]); // an older page
  expect(look([...party, message('3', '🔥', { company_user_id: ME })])).toEqual([]);
  // One second beyond the minute for which a message is fresh.
  expect(look([...party, message('4', '🔥', { timestamp: now - 61_000 })])).toEqual([]);
  // The copy is a new record with a known id, so its reactions are looked through again. Person
  // 7's was noted before and the viewer's own does not fall, which leaves that of person 8.
  expect(look([{ ...first, reactions: { '👀': [7, ME], '😂': [8] } }, ...party.slice(1)])).toEqual(['😂']);
  // In a room entered later, reactions of others fall even on messages not met before.
  expect(look([message('9', '', { reactions: { '👍': [7] } })], 'b')).toEqual(['👍']);
});

test('an emoji is new once for a person in a room', () => {
  const place = rainPlace('task', 'a1', 0, undefined);
  expect(place).toBe('emojiRainSeen:v1:task:a1:0:x');
  // Text that is not JSON is read as an empty list, and the first write replaces it.
  localStorage.setItem(place, 'unreadable');
  expect([rememberRain(place, ['🎉', '🎉']), rememberRain(place, ['🎉', '🔥'])]).toEqual([['🎉'], ['🔥']]);
});
