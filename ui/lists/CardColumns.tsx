import { Children, type ReactNode, useLayoutEffect, useRef, useState } from 'react';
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
  const count = Children.toArray(children).length;
  // Observers are told in the order in which they were made: a long list in a card measures its place once it is there.
  const [observer] = useState(() => new ResizeObserver(([card]) => moveCards(card!.target.parentElement!)));

  useLayoutEffect(() => {
    for (const card of grid.current!.children) observer.observe(card);
    return () => observer.disconnect();
  }, [observer, count]);

  return (
    <div ref={grid} className={`grid items-start gap-3 *:mt-(--move) print:*:mt-0 ${className}`}>
      {children}
    </div>
  );
}

function moveCards(grid: HTMLElement): void {
  const cards = Array.from(grid.children) as HTMLElement[];
  const { gridTemplateColumns, rowGap } = getComputedStyle(grid);
  const heights = cards.map((card) => card.getBoundingClientRect().height);
  const moves = stackCards(heights, gridTemplateColumns.split(' ').length, Number.parseFloat(rowGap));
  cards.forEach((card, at) => card.style.setProperty('--move', `${-moves[at]!}px`));
}
