import { useContext, useEffect, useState } from 'react';
import { sameId } from '#core/lib/sameId.ts';
import type { Project } from '#core/records/project.ts';
import { StoreContext, useSelect } from '#core/store/useAppContext.ts';
import { FailureNotice } from '#ui/loading/FailureNotice.tsx';
import { ProjectContracts } from './header/ProjectContracts.tsx';
import { ProjectHeader } from './header/ProjectHeader.tsx';
import { ProjectDialogs } from './ProjectDialogs.tsx';
import { LostProject } from './strip/LostProject.tsx';
import { NoneChosen } from './strip/NoneChosen.tsx';
import { NoProjects } from './strip/NoProjects.tsx';
import { ProjectStrip } from './strip/ProjectStrip.tsx';
import { ProjectTasks } from './tasks/ProjectTasks.tsx';
import { TipsBanner } from './tips/TipsBanner.tsx';
import { useEditedProject } from './useEditedProject.ts';
import { useLastIds } from './useLastIds.ts';
import { useOtherProject } from './useOtherProject.ts';
import { usePageDialog } from './usePageDialog.ts';
import { useProjectAddress } from './useProjectAddress.ts';
import { useProjects } from './useProjects.ts';
import { useShownContracts } from './useShownContracts.ts';

/** The work of one project at a time: the strip leads from one to the next. */
export default function ProjectsPage() {
  const store = useContext(StoreContext)!;
  const address = useProjectAddress();
  const { query, projectId: namedId, filters, changeFilters, choose, timesAgain } = address;
  const { strip, inView, hasClosed, request, isUnknown, isUnsure, ...inactive } = useProjects(namedId);
  const projectId = inView?.id;
  const project = useSelect('selectedProject', (selected) => (sameId(selected?.id, projectId) ? selected : undefined));
  const contracts = useShownContracts(inView);
  const [failedId, setFailedId] = useState<Project['id']>();
  const isNamed = inView !== undefined && namedId !== undefined;
  const isLost = !isNamed && !isUnsure && (strip.length > 0 || request.data !== undefined);
  const [dialog, setDialog] = usePageDialog(query, isNamed || (strip.length === 0 && !request.isLoading));

  useOtherProject(address, strip, isLost && (isUnknown ? 'unknown' : 'none'));
  useEditedProject(address, strip, projectId);
  useLastIds(projectId);

  // Elsewhere it is no longer the one whose new tasks belong into the list.
  useEffect(() => () => store.setItem('selectedProject', undefined), [store]);

  /** Through the projects of the strip, in the order of the server. */
  const step = (by: 1 | -1) => {
    const ids = store.now().projects.flatMap(({ id }) => (strip.some((one) => one.id === id) ? id : []));
    choose(ids.at((ids.indexOf(projectId!) + by) % ids.length)!);
  };

  return (
    <main className="tlm-main @container flex flex-col gap-2.5 pt-3">
      <TipsBanner />
      {request.failure && <FailureNotice onRetry={request.reload}>{request.failure}</FailureNotice>}
      {strip.length > 0 || request.data ? (
        <ProjectStrip {...inactive} projects={strip} chosenId={projectId} onChoose={choose} onOpen={setDialog} />
      ) : (
        request.isLoading && <div className="tlm-skeleton h-75" aria-busy="true" />
      )}
      <LostProject instead={inView} />
      {inView ? (
        <>
          <ProjectHeader
            name={inView}
            project={project}
            isLoading={failedId !== inView.id}
            userFilter={filters.user}
            onFilter={(user) => changeFilters({ user })}
            onEdit={() => store.setItem('editProjectId', inView.id)}
            hasOthers={strip.length > 1}
            onPrevious={() => step(-1)}
            onNext={() => step(1)}
            onInvite={() => setDialog('inviteGuest')}
          />
          {contracts.length > 0 && <ProjectContracts contracts={contracts} />}
          <ProjectTasks
            projectId={inView.id}
            timesAgain={timesAgain}
            filters={filters}
            onFilter={changeFilters}
            contracts={contracts}
            onAddTask={() => setDialog('newTask')}
            onFailure={() => {
              setFailedId(inView.id);
              void request.reload(); // it may be gone
            }}
          />
        </>
      ) : (
        <>
          <h1 className="sr-only">Projects</h1>
          {strip.length === 0 && request.data && <NoProjects hasClosed={hasClosed} />}
          {strip.length > 0 && request.failure && <NoneChosen />}
        </>
      )}
      <ProjectDialogs
        open={dialog}
        onOpen={setDialog}
        project={inView}
        choose={choose}
        onImported={() => void request.reload()}
      />
    </main>
  );
}
