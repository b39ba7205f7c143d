import { useCallback } from 'react';
import { ContractsTab } from '../../contracts/ContractsTab.tsx';
import { useOpenProject } from '../openProject.ts';

/** The contracts of the project that is being edited. */
export function ContractsPane() {
  const { projectId, setCount } = useOpenProject();
  const onCount = useCallback((count: number) => setCount('contracts', count), [setCount]);
  return <ContractsTab key={projectId} projectId={projectId} onCount={onCount} />;
}
