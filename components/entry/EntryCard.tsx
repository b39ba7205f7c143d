import { type ReactNode, useState } from 'react';
import { readSession } from '#core/session/session.ts';
import { PageMiddle } from '#ui/brand/PageMiddle.tsx';
import { StillWater } from '#ui/brand/StillWater.tsx';

export interface EntryCardProps {
  readonly title: ReactNode;
  /** The line under the title; often it leads to where others want to go. */
  readonly intro?: ReactNode;
  /** Stands over the title. */
  readonly picture?: ReactNode;
  /** For something to read, not a form. */
  readonly isWide?: boolean;
  /** Without the wordmark and the water. */
  readonly isPlain?: boolean;
  readonly children?: ReactNode;
}

/** A page of the way into the application: one card in its middle. */
export function EntryCard({ title, intro, picture, isWide, isPlain = false, children }: EntryCardProps) {
  // Read once: the card stays as it is while a sign-in leads on from it.
  const [isBelowHeader] = useState(() => readSession() !== undefined); // which has the wordmark
  const isBare = isPlain || isBelowHeader;
  const Ground = isBare ? PageMiddle : StillWater;
  return (
    <Ground isWide={isWide}>
      {/* Named, since the focus goes to a field and not to the heading. */}
      <section
        aria-labelledby="entry_title"
        className={`tlm-card flex flex-col gap-5 p-8 ${isWide ? 'max-sm:p-6' : ''} ${isBare ? '' : 'border-transparent shadow-pop'}`}
      >
        <div className="wrap-anywhere">
          {picture}
          <h1 id="entry_title" className="text-20 font-semibold tracking-[-0.01em]">
            {title}
          </h1>
          {intro && (
            <p className={isWide ? 'mt-2 text-14 leading-5.5 text-ink-2' : 'mt-1 text-ink-3 [&_a]:font-medium'}>
              {intro}
            </p>
          )}
        </div>
        {children}
      </section>
    </Ground>
  );
}
