import { useCallback } from 'react';
import { ContractsTab } from '../../contracts/ContractsTab.tsx';
import { useOpenProject } from '../openProject.ts';
import { PaneHead } from '../PaneHead.tsx';

/** The contracts of the project that is being edited. */
export function ContractsPane() {
  const { projectId, setCount } = useOpenProject();
  const onCount = useCallback((count: number) => setCount('contracts', count), [setCount]);
  return (
    <div className="px-4 py-5 @xl:px-6">
      <PaneHead title="Contracts">
        Project-specific contracts. Tasks can be assigned to a contract for billing.
      </PaneHead>
      <ContractsTab projectId={projectId} onCount={onCount} />
    </div>
  );
}
