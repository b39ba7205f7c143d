import type { ReactNode } from 'react';
import { StillWater } from '../brand/StillWater.tsx';

export interface EntryCardProps {
  readonly title: ReactNode;
  /** The line under the title; often it leads to where others want to go. */
  readonly intro?: ReactNode;
  readonly children?: ReactNode;
}

/** A page of the way into the application: one card below the wordmark. */
export function EntryCard({ title, intro, children }: EntryCardProps) {
  return (
    <StillWater>
      <div className="tlm-card flex flex-col gap-5 border-transparent p-8 shadow-pop">
        <div>
          <h1 className="text-20 font-semibold tracking-[-0.01em]">{title}</h1>
          {intro && <p className="mt-1 text-ink-3">{intro}</p>}
        </div>
        {children}
      </div>
    </StillWater>
  );
}
