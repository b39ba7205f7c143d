/*
 * Tries Edits together with the useEdited hook, as a mounted component sees them. The cases shared
 * through testEdits drive one record by a small adapter, whose write plays the place where records
 * are kept; the last test follows edits over two records.
 */
import { act, renderHook } from '@testing-library/react';
import { expect, test } from 'vitest';
import { type Change, testEdits } from '#testing/editCases.ts';
import { Edits } from './edits.ts';
import { useEdited } from './useEdited.ts';

type Marks = Readonly<Partial<Record<Change, boolean>>>;
const marksOf = (changes: ReadonlySet<Change>): Marks => Object.fromEntries([...changes].map((name) => [name, true]));

testEdits((server) => {
  const edits = new Edits<Marks>('marks of');
  let record: Marks = {};
  const { result, rerender } = renderHook(() => useEdited(edits, 1, record));
  const write = (next: Marks) => {
    record = next;
    rerender();
  };
  return {
    isInView: (change) => result.current[change] === true,
    change: (change) =>
      edits.addEdit(1, { [change]: true }).save(
        () => server.save(change, () => ({})),
        () => write({ ...record, [change]: true }),
      ),
    tell: () => write({ ...record, theirs: true }),
    async load() {
      // Begun before the request goes out, so that edits taken while it runs are laid over its
      // older answer.
      const withLater = edits.beginLoad();
      const answer = await server.load(() => ({ marks: marksOf(server.has) }));
      if (answer.success) act(() => write(withLater(1, answer.marks)));
    },
  };
});

test('an edit of many records changes each, and ends at once for all; only those concerned are drawn', () => {
  const edits = new Edits<{ readonly count: number }>('counter');
  let draws = 0;
  const { result } = renderHook(() => {
    draws++;
    return [useEdited(edits, 'a', { count: 1 }).count];
  });
  let remove = () => {};
  act(() => void (remove = edits.addEditToMany(['a', 'b'], ({ count }) => ({ count: Math.max(count, 5) }))));
  expect(result.current).toEqual([5]);
  act(() => void edits.addEdit('b', { count: 7 }));
  // Edits apply in the order they were made: max(9, 5) is 9, then 7 replaces it. The component
  // reads only 'a', so the edit of 'b' doesn't draw it a third time.
  expect([edits.apply('b', { count: 9 }), draws]).toEqual([{ count: 7 }, 2]);
  act(remove);
  expect(result.current).toEqual([1]);
});
