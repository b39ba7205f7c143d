import { beforeEach, expect, test, vi } from 'vitest';
import { startSession } from '#core/session/session.ts';
import { placeOf } from '#core/session/unsentKinds.ts';
import { unsentTexts } from '#core/session/unsentTexts.ts';
import { sampleUserData } from '#testing/samples/person.ts';
import { confirmed } from '#ui/dialogs/confirmed.ts';
import { askAboutUnsent } from './askAboutUnsent.ts';

vi.mock('#ui/dialogs/confirmed.ts', () => ({ confirmed: vi.fn(async () => false) }));

beforeEach(() => startSession(sampleUserData()));

test.each([
  ['a question about markup', placeOf('assistantQuestion'), '<b>', '“<b>”'],
  ['a title that names an element', placeOf('taskText', 7, 'title'), 'The <br> tag', '“The <br> tag”'],
  ['the note for today', placeOf('todayNote'), '<p>Call <b>Ann</b></p>', '“Call Ann”'],
  ['a formatted message', placeOf('formattedMessage', 'task', 7, 'internal'), '<p>A <b>map</b></p>', '“A map”'],
  ['an empty one', placeOf('formattedMessage', 'task', 7, 'internal'), '<p></p>', undefined],
])('before a sign-out, %s is asked about as it reads', async (_, place, text, words) => {
  vi.mocked(confirmed).mockClear();
  unsentTexts.keep(place, { text });
  expect(await askAboutUnsent()).toBe(words === undefined);
  expect(vi.mocked(confirmed).mock.lastCall?.[0].message).toBe(words && `Not saved yet: ${words}.`);
  unsentTexts.remove(place);
});
