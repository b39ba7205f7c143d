import type { ReactNode } from 'react';
import { Spinner } from '#ui/loading/Spinner.tsx';

interface RefreshingProps {
  readonly isOn: boolean;
  readonly children: ReactNode;
}

/** What is there stays while it is loaded anew, paler, below a spinner: somebody may be typing in it. */
export function Refreshing({ isOn, children }: RefreshingProps) {
  return (
    <div aria-busy={isOn} className="relative">
      <div className={`transition-opacity ${isOn ? 'opacity-60 delay-300' : ''}`}>{children}</div>
      {isOn && (
        <div className="pointer-events-none absolute inset-x-0 top-3 grid animate-[tlm-appear_0.2s_0.3s_backwards] place-items-center">
          <Spinner size="lg" />
        </div>
      )}
    </div>
  );
}
