/*
 * Lays out one figure as a small card: its title with an optional help icon, the amount, and a
 * line on what it means.
 */
import type { ComponentProps } from 'react';
import { Money } from '#components/presentation/Money.tsx';
import { HelpIcon } from '#ui/forms/HelpIcon.tsx';

/**
 * The props of the amount are picked from Money, so they keep to its types and pass through to it
 * untouched.
 */
interface BookedFigureProps extends Pick<ComponentProps<typeof Money>, 'amount' | 'kind' | 'format'> {
  readonly title: string;
  readonly help?: string;
  readonly meaning: string;
  /** Of the amount. */
  readonly className: string;
}

/** A sum of the company's books, between its name and what it means. */
export function BookedFigure({ title, help, meaning, className, ...money }: BookedFigureProps) {
  return (
    <div className="rounded-control bg-canvas px-3.5 py-2.5">
      <h3 className="finance-heading flex items-center gap-1">
        {title}
        {help && <HelpIcon text={help} />}
      </h3>
      <p className={`font-semibold ${className}`}>
        <Money {...money} />
      </p>
      <p className="text-11 text-ink-3">{meaning}</p>
    </div>
  );
}
