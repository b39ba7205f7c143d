import { useContext, useEffect, useEffectEvent } from 'react';
import { TaskList } from '#components/tasks/list/TaskList.tsx';
import { sameId } from '#core/lib/sameId.ts';
import { readStored, writeStored } from '#core/lib/storage.ts';
import { StoreContext, useSelect } from '#core/store/useAppContext.ts';
import { FailureNotice } from '#ui/loading/FailureNotice.tsx';
import { Loaded } from '#ui/loading/Loaded.tsx';
import { ProjectHeader } from './header/ProjectHeader.tsx';
import { ProjectStrip } from './strip/ProjectStrip.tsx';
import { useProjectAddress } from './useProjectAddress.ts';
import { useProjects } from './useProjects.ts';
import { useTasksInView } from './useTasksInView.ts';

/** The work of one project at a time: the strip leads from one to the next. */
export default function ProjectsPage() {
  const store = useContext(StoreContext)!;
  const address = useProjectAddress();
  const { strip, named, withInactive, setIsInactiveOn, request, isLoading } = useProjects(address.projectId);
  const projectId = named?.id;
  const tasks = useTasksInView(projectId, address.filters);
  const listed = useSelect('tasks', (all) => all);
  const project = useSelect('selectedProject', (selected) => (sameId(selected?.id, projectId) ? selected : undefined));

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
      {strip.length > 0 && <ProjectHeader project={project} onEdit={() => store.setItem('editProjectId', projectId)} />}
      {projectId && (
        <Loaded request={tasks} skeleton={<div className="tlm-skeleton h-96" />}>
          {() => <TaskList tasks={listed} sortType="sort-priority" />}
        </Loaded>
      )}
    </main>
  );
}
