import { useCallback } from 'react';
import { ContractsTab } from '../../contracts/ContractsTab.tsx';
import { useOpenProject } from '../openProject.ts';
import { PaneHead } from '../PaneHead.tsx';

/** The contracts of the project that is being edited. */
export function ContractsPane() {
  const { projectId, setCount } = useOpenProject();
  const onCount = useCallback((count: number) => setCount('contracts', count), [setCount]);
  return (
    <div className="p-4 md:px-6 md:py-5">
      <PaneHead title="Contracts">
        Project-specific contracts. Tasks can be assigned to a contract for billing.
      </PaneHead>
      <ContractsTab projectId={projectId} onCount={onCount} />
    </div>
  );
}
