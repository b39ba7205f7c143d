import { Children, type ReactNode, useLayoutEffect, useRef } from 'react';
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

  useLayoutEffect(() => {
    const { current } = grid;
    const cards = Array.from(current!.children) as HTMLElement[];
    const stack = () => {
      const { gridTemplateColumns, rowGap } = getComputedStyle(current!);
      const heights = cards.map((card) => card.getBoundingClientRect().height);
      const moves = stackCards(heights, gridTemplateColumns.split(' ').length, Number.parseFloat(rowGap));
      cards.forEach((card, at) => card.style.setProperty('--move', `${-moves[at]!}px`));
    };
    const observer = new ResizeObserver(stack); // begins with the cards as they are
    for (const card of cards) observer.observe(card);
    return () => observer.disconnect();
  }, [count]);

  return (
    <div ref={grid} className={`grid items-start gap-3 *:mt-(--move) print:*:mt-0 ${className}`}>
      {children}
    </div>
  );
}
