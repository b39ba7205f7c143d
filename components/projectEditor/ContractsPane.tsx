import { useCallback } from 'react';
import { ContractsTab } from '../contracts/ContractsTab.tsx';
import { useOpenProject } from './openProject.ts';
import { Pane } from './Pane.tsx';

/** The contracts of the project that is being edited. */
export function ContractsPane() {
  const { projectId, setCount } = useOpenProject();
  const onCount = useCallback((count: number) => setCount('contracts', count), [setCount]);
  return (
    <Pane title="Contracts" text="Project-specific contracts. Tasks can be assigned to a contract for billing.">
      <ContractsTab projectId={projectId} onCount={onCount} />
    </Pane>
  );
}
