import { useContext, useEffect, useEffectEvent } from 'react';
import { sameId } from '#core/lib/sameId.ts';
import { readStored, writeStored } from '#core/lib/storage.ts';
import { StoreContext } from '#core/store/useAppContext.ts';
import { FailureNotice } from '#ui/loading/FailureNotice.tsx';
import { ProjectHeader } from './header/ProjectHeader.tsx';
import { ProjectStrip } from './strip/ProjectStrip.tsx';
import { ProjectTasks } from './tasks/ProjectTasks.tsx';
import { useProjectAddress } from './useProjectAddress.ts';
import { useProjects } from './useProjects.ts';

/** The work of one project at a time: the strip leads from one to the next. */
export default function ProjectsPage() {
  const store = useContext(StoreContext)!;
  const address = useProjectAddress();
  const { strip, named, withInactive, setIsInactiveOn, request, isLoading } = useProjects(address.projectId);
  const projectId = named?.id;

  /** In place of one that is not there any more, or when the address names none. */
  const chooseAnother = useEffectEvent(() => {
    const isThere = (id: string | null | undefined) => strip.some((other) => sameId(other.id, id));
    const known = [store.now().selectedProject?.id, readStored('lastProjectId')].find(isThere) ?? strip[0]?.id;
    if (known) address.replace((query) => query.set('id', known));
  });
  const isLost = !named && !isLoading && strip.length > 0;
  useEffect(() => {
    if (isLost) chooseAnother();
  }, [isLost]);

  useEffect(() => {
    if (projectId) writeStored('lastProjectId', projectId);
  }, [projectId]);

  return (
    <main className="tlm-main flex flex-col gap-2.5">
      {strip.length === 0 && request.isLoading ? (
        <div className="tlm-skeleton h-75" aria-busy="true" />
      ) : (
        <>
          {request.failure && <FailureNotice onRetry={request.reload}>{request.failure}</FailureNotice>}
          <ProjectStrip
            projects={strip}
            chosenId={projectId}
            onChoose={address.choose}
            withInactive={withInactive}
            onToggleInactive={() => setIsInactiveOn(!withInactive)}
            onAddProject={() => {}}
            onImportProjects={() => {}}
          />
        </>
      )}
      {named && <ProjectHeader project={named} onEdit={() => store.setItem('editProjectId', projectId)} />}
      <ProjectTasks
        projectId={projectId}
        filters={address.filters}
        onFilter={address.changeFilters}
        contracts={[]}
        onAddTask={() => {}}
      />
    </main>
  );
}
