import { Children, isValidElement, type ReactNode, useLayoutEffect, useRef, useState } from 'react';
import { stackCards } from './stackCards.ts';

interface CardColumnsProps {
  /** Says how many columns there are: "grid-cols-3". */
  readonly className: string;
  /** One element for each card. */
  readonly children: ReactNode;
}

/** Cards in columns that don't wait for each other: short cards leave no holes. They are read row by row. */
export function CardColumns({ className, children }: CardColumnsProps) {
  const grid = useRef<HTMLDivElement>(null);
  const cards = Children.toArray(children)
    .map((card) => isValidElement(card) && card.key)
    .join();
  // Observers are told in the order in which they were made: a long list in a card measures its place once it is there.
  const [observer] = useState(() => new ResizeObserver(moveCards));

  useLayoutEffect(() => {
    for (const card of grid.current!.children) observer.observe(card);
    return () => observer.disconnect();
  }, [observer, cards]);

  return (
    <div ref={grid} className={`grid items-start gap-3 *:mt-(--move) print:*:mt-0 ${className}`}>
      {children}
    </div>
  );
}

function moveCards(changed: readonly ResizeObserverEntry[]): void {
  const grid = changed.find(({ target }) => target.isConnected)?.target.parentElement;
  if (!grid) return;
  const cards = Array.from(grid.children) as HTMLElement[];
  const { gridTemplateColumns, rowGap } = getComputedStyle(grid);
  const heights = cards.map((card) => card.getBoundingClientRect().height);
  const moves = stackCards(heights, gridTemplateColumns.split(' ').length, Number.parseFloat(rowGap));
  cards.forEach((card, at) => card.style.setProperty('--move', `${-moves[at]!}px`));
}
