/*
 * Runs the shared edit cases against `useSetting`, with two renderings that use the same `edits`
 * as two places on screen. A change counts as in view only when both show it.
 */
import { renderHook, waitFor } from '@testing-library/react';
import { expect } from 'vitest';
import { Edits } from '#core/store/edits.ts';
import { type Change, testEdits } from '#testing/editCases.ts';
import { useSetting } from './useSetting.ts';

type Marks = Readonly<Partial<Record<Change, boolean>>>;
/**
 * A change that the server lacks has no field at all, so it reads as undefined, not false.
 */
const marksOf = (changes: ReadonlySet<Change>): Marks => Object.fromEntries([...changes].map((name) => [name, true]));

testEdits(async (server) => {
  const edits = new Edits<Marks>('marks');
  const load = () => server.load(() => marksOf(server.has));
  // Two places show the same, such as the settings and a chat.
  const places = [1, 2].map(() => renderHook(() => useSetting(edits, load)).result);
  await waitFor(() => expect(places.every(({ current }) => current.data)).toBe(true));
  const loadAll = () => Promise.all(places.map(({ current }) => current.reload()));
  return {
    isInView: (change) => places.every(({ current }) => current.data?.[change] === true),
    // Only the first place saves; the second can learn of it before a reload only through the
    // shared `edits`.
    change: (change) => places[0]!.current.save({ [change]: true }, () => server.save(change, () => ({}))),
    tell: loadAll,
    load: loadAll,
  };
});
