import type { ReactNode } from 'react';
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
  const Ground = isInside ? PageGround : StillWater;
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

function PageGround({ children }: { readonly children: ReactNode }) {
  return (
    <main className="grid min-h-[calc(100dvh-var(--app-top-offset,64px))] place-items-center px-4 pt-4 pb-20">
      <div className="w-[400px] max-w-[calc(100vw-32px)]">{children}</div>
    </main>
  );
}
