import { useMemo } from 'react';
import type { Project } from '#core/records/project.ts';
import { getProjectContracts } from '#core/services/projectContracts.ts';
import { roleOf } from '#core/session/role.ts';
import { useSelect } from '#core/store/useAppContext.ts';
import { useRequest } from '#ui/loading/useRequest.ts';
import type { ProjectContracts } from './contractOptions.ts';

/**
 * The contracts of a project; none until they are there, so that nobody chooses one of another project. Guests see none.
 */
export function useProjectContracts(projectId: Project['id'] | null | undefined) {
  const isGuest = useSelect('userData', (me) => roleOf(me) === 'guest_user');
  const { data, failure, reload } = useRequest(isGuest ? undefined : projectId || undefined, (signal) =>
    getProjectContracts(projectId!, signal),
  );
  const contracts = useMemo<ProjectContracts>(
    () => ({
      own: data?.contracts ?? [],
      ofClient: data?.client_contracts.filter(({ excluded }) => !excluded) ?? [],
    }),
    [data],
  );
  return { contracts, failure, reload };
}
