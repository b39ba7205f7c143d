/*
 * Draws two readers of one published record inside an owner whose counts change, and logs each
 * drawing in order. The log shows that a count redraws only its own reader, and that a function
 * taken from the first drawing still works on the newest counts.
 */
import { act, render } from '@testing-library/react';
import { type ReactNode, useState } from 'react';
import { expect, test } from 'vitest';
import { type Shared, usePublished, useShared } from './shared.ts';

interface Counted {
  readonly left: number;
  readonly right: number;
  readonly add: (to: 'left' | 'right') => void;
}

test('a reader is drawn again only for what it read, and its functions do what the latest ones do', () => {
  const drawn: string[] = [];
  let counted: Counted;
  function Reader({ of, name }: { readonly of: Shared<Counted>; readonly name: 'left' | 'right' }) {
    counted = useShared(of);
    drawn.push(`${name} ${counted[name]}`);
    return null;
  }
  function Owner({ children }: { readonly children: (shared: Shared<Counted>) => ReactNode }) {
    const [counts, setCounts] = useState({ left: 0, right: 0 });
    const add = (to: 'left' | 'right') => setCounts({ ...counts, [to]: counts[to] + 1 });
    const shared = usePublished({ ...counts, add });
    // Made once, so React meets the same elements when the owner is drawn again and skips them:
    // only the subscription can redraw a reader.
    const [readers] = useState(() => children(shared));
    return readers;
  }
  render(
    <Owner>
      {(shared) => (
        <>
          <Reader of={shared} name="left" />
          <Reader of={shared} name="right" />
        </>
      )}
    </Owner>,
  );
  const { add } = counted!;
  // The same `add` is called throughout. If it kept the counts of the first drawing, the second
  // call would set left to 1 again, not 2.
  act(() => add('left'));
  act(() => add('left'));
  act(() => add('right'));
  expect(drawn).toEqual(['left 0', 'right 0', 'left 1', 'left 2', 'right 1']);
});
