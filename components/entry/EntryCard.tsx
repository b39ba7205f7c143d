import type { ReactNode } from 'react';
import { PageMiddle } from '../brand/PageMiddle.tsx';
import { StillWater } from '../brand/StillWater.tsx';

export interface EntryCardProps {
  readonly title: ReactNode;
  /** The line under the title; often it leads to where others want to go. */
  readonly intro?: ReactNode;
  /** The page lies below the header, which has the wordmark. */
  readonly isInside?: boolean;
  readonly children?: ReactNode;
}

/** A page of the way into the application: one card in its middle. */
export function EntryCard({ title, intro, isInside = false, children }: EntryCardProps) {
  const Ground = isInside ? PageMiddle : StillWater;
  return (
    <Ground>
      <div className={`tlm-card flex flex-col gap-5 p-8 ${isInside ? '' : 'border-transparent shadow-pop'}`}>
        <div>
          <h1 className="text-20 font-semibold tracking-[-0.01em]">{title}</h1>
          {intro && <p className="mt-1 text-ink-3 [&_a]:font-medium">{intro}</p>}
        </div>
        {children}
      </div>
    </Ground>
  );
}
