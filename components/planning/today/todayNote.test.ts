/*
 * Plays the server with one variable and follows the note through typing, saving and loading.
 * Typed text lies among the unsent texts until a save has brought it over, and the tests look at
 * both places after each step. They cover typing during a save, failed saves, changes from another
 * machine, and pictures that aren't uploaded yet.
 */
import { beforeEach, expect, test, vi } from 'vitest';
import { getTodayNote, saveTodayNote } from '#core/services/todayNote.ts';
import { unsentTexts } from '#core/session/unsentTexts.ts';
import { type AppStore, createAppStore } from '#core/store/createAppStore.ts';
import { TODAY_NOTE } from './notePlace.ts';
import { loadTodayNote, saveTypedNote, typeTodayNote } from './todayNote.ts';

vi.mock('#core/services/todayNote.ts');
vi.mock('#core/session/inOwnTurn.ts', async () => ({ inOwnTurn: (await import('#core/lib/inTurn.ts')).inTurn }));

/** What the server has. */
let kept: string;
let store: AppStore;
const typed = () => unsentTexts.now().get(TODAY_NOTE)?.text;
const save = vi.mocked(saveTodayNote);
const take = async (notes: string) => {
  kept = notes;
  return { success: true } as const;
};

// Unsent texts outlive a store, so what an earlier test left has to go first. The load at the end
// gives the new store the note that typing starts from.
beforeEach(async () => {
  unsentTexts.remove(TODAY_NOTE);
  kept = '<p>Call</p>';
  vi.mocked(getTodayNote).mockImplementation(async () => ({ success: true, notes: kept }));
  save.mockReset().mockImplementation(take);
  store = createAppStore();
  await loadTodayNote(store);
});

test('what is typed while a save runs follows it, and nothing that stands there already is sent', async () => {
  // Typing from inside the mocked save falls between sending and answer, where the newer text
  // could be lost.
  save.mockImplementationOnce(async (notes) => {
    typeTodayNote(store, '<p>Call Sam today</p>');
    return take(notes);
  });
  typeTodayNote(store, '<p>Call Sam</p>');
  await saveTypedNote(store);
  expect([kept, typed()]).toEqual(['<p>Call Sam</p>', '<p>Call Sam today</p>']);
  // The first of these sends the rest. The second finds nothing unsent and returns before calling
  // the service, which makes two calls in all.
  await saveTypedNote(store);
  await saveTypedNote(store);
  expect([kept, typed(), store.now().todayNote]).toEqual([kept, undefined, '<p>Call Sam today</p>']);
  expect(save).toHaveBeenCalledTimes(2);
});

test.each<[string, () => unknown]>([
  ['refused', () => save.mockResolvedValueOnce({ success: false })],
  [
    'stored without an answer',
    () => save.mockImplementationOnce(async (notes) => ({ ...(await take(notes)), success: false })),
  ],
])('a note that was %s stays over a load and goes out once more', async (_, fail) => {
  fail();
  typeTodayNote(store, '<p>Call Sam</p>');
  expect(await saveTypedNote(store)).toMatchObject({ success: false });
  // The load puts the server's note into the store, but must leave the unsent text alone.
  await loadTodayNote(store);
  expect(typed()).toBe('<p>Call Sam</p>');
  // After a refusal this sends the note again. If the server had stored it in spite of its answer,
  // the note is found there and only the unsent text is cleared.
  await saveTypedNote(store);
  expect([kept, typed()]).toEqual(['<p>Call Sam</p>', undefined]);
});

test('paragraphs written on another machine stay, also when somebody types on', async () => {
  typeTodayNote(store, '<p>Call</p><p>Map</p>');
  kept = '<p>Pins</p><p>Call</p>';
  // Both sides have changed the single paragraph "Call" by now: Map was typed below it and Pins
  // was added above it elsewhere.
  save.mockImplementationOnce(async (notes) => {
    typeTodayNote(store, '<p>Call</p><p>Map today</p>');
    return take(notes);
  });
  await saveTypedNote(store);
  expect(kept).toBe('<p>Pins</p><p>Call</p><p>Map</p>');
  // The last sent text, Call and Map, is now what the typing is compared with. Pins isn't in it
  // and so still counts as written elsewhere, while Map becomes "Map today" instead of standing
  // there twice.
  await saveTypedNote(store);
  expect(kept).toBe('<p>Pins</p><p>Call</p><p>Map today</p>');
});

test('a picture that is still uploaded is left out, and follows', async () => {
  typeTodayNote(store, '<p>Call<img src="blob:1" title="loading"></p>');
  await saveTypedNote(store);
  // Without the unfinished picture the text equals the stored note, so there is nothing to send.
  // The typed text is kept, though, or the picture would be lost.
  expect(save).not.toHaveBeenCalled();
  typeTodayNote(store, '<p>Call<img src="/a.png" title="loaded"></p>');
  await saveTypedNote(store);
  expect([kept, typed()]).toEqual(['<p>Call<img src="/a.png" title="loaded"></p>', undefined]);
});
