/*
 * Shows the project of the open task and hands a newly picked one to onProject, without changing
 * the task here. A task with a parent gets a plain badge in place of the picker, with a tooltip
 * that says why. Opening the picker also loads the projects if the store has none.
 */
import { useContext, useRef } from 'react';
import { sameId } from '#core/lib/sameId.ts';
import { loadOnlyProjects } from '#core/services/projects.ts';
import { StoreContext, useSelect } from '#core/store/useAppContext.ts';
import { HoverTooltip } from '#ui/overlay/HoverTooltip.tsx';
import { toastFailure } from '#ui/toasts/toastFailure.ts';
import { ProjectBadge } from '../../projects/ProjectBadge.tsx';
import { ProjectPickerButton } from '../../projects/ProjectPickerButton.tsx';
import { MOVES_WITH_PARENT } from '../move/useMoveWithVault.ts';
import { useOpenTask } from '../open/openTask.ts';

/** The project of the open task, and the way to another one. */
export function HeaderProject({ onProject }: { readonly onProject: (id: string) => void }) {
  const { taskData, saved } = useOpenTask();
  const projects = useSelect('projects', (all) => all);
  const loadMissing = useMissingProjects();
  // May find nothing while the list is empty or lacks this project; the task's project_id then
  // still tells "Project" from "No Project".
  const project = projects.find(({ id }) => sameId(id, taskData.project_id));
  if (saved?.parent_task_id) {
    return (
      <HoverTooltip text={MOVES_WITH_PARENT} className="inline-flex flex-none *:pointer-events-none">
        {project ? <ProjectBadge project={project} /> : <span className="tlm-project bg-fill text-ink-2">Project</span>}
      </HoverTooltip>
    );
  }
  return (
    <ProjectPickerButton
      projects={projects}
      selectedProjectId={taskData.project_id}
      placeholder={taskData.project_id ? 'Project' : 'No Project'}
      label={project ? `Project: ${project.name}` : 'Project'}
      onSelect={({ id }) => onProject(id)}
      onOpen={loadMissing}
    />
  );
}

/** Loads the projects where the start of the application could not. */
function useMissingProjects() {
  const store = useContext(StoreContext)!;
  // A ref and not state: a second opening sees it at once, without waiting for a render.
  const isLoading = useRef(false);
  return async () => {
    // One request at a time, and none once the store has a project.
    if (isLoading.current || store.now().projects.length > 0) return;
    isLoading.current = true;
    const answer = await loadOnlyProjects();
    isLoading.current = false;
    if (answer.success) store.setItem('projects', answer.projects);
    else toastFailure({ ...answer, message: undefined }, 'Could not load the list of projects.');
  };
}
