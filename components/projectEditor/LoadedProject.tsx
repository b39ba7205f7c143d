import type { ReactNode } from 'react';
import { FailureNotice } from '#ui/loading/FailureNotice.tsx';
import { Spinner } from '#ui/loading/Spinner.tsx';
import { GoneProject } from './GoneProject.tsx';
import { useOpenProject } from './openProject.ts';

/** What can be shown once the open project is there; until then, why it isn't. */
export function LoadedProject({ children }: { readonly children: ReactNode }) {
  const { projectId, saved, failure, isGone, reload, close } = useOpenProject();
  if (saved) return children;
  if (isGone) return <GoneProject projectId={projectId} onClose={close} />;
  if (failure) {
    return (
      <FailureNotice className="m-6" onRetry={reload}>
        {failure}
      </FailureNotice>
    );
  }
  return (
    <div className="grid h-full flex-1 place-items-center">
      <Spinner size="lg" />
    </div>
  );
}
