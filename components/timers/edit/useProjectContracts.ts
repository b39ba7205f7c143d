import { useEffect, useState } from 'react';
import type { Project } from '#core/records/project.ts';
import { getProjectContracts } from '#core/services/projectContracts.ts';
import { useLatest } from '#ui/hooks/useLatest.ts';
import type { ProjectContracts } from './contractOptions.ts';

const NONE: ProjectContracts = { own: [], ofClient: [] };

/** The contracts of a project; none until they are there, so that nobody chooses one of another project. */
export function useProjectContracts(projectId: Project['id'] | null | undefined): ProjectContracts {
  const [loaded, setLoaded] = useState<ProjectContracts & { readonly projectId: Project['id'] }>();
  const begin = useLatest();
  useEffect(() => {
    if (!projectId) return;
    const isLatest = begin();
    void getProjectContracts(projectId).then((answer) => {
      if (!isLatest() || !answer.success) return;
      const ofClient = answer.client_contracts.filter(({ excluded }) => !excluded);
      setLoaded({ projectId, own: answer.contracts, ofClient });
    });
  }, [begin, projectId]);
  return loaded && loaded.projectId === projectId ? loaded : NONE;
}
