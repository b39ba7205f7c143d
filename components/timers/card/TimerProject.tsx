/*
 * Renders the project picker on a timer's card and passes a choice on to `save`, which hands the
 * stored timer to the callback that works out the changes.
 */
import { sameId } from '#core/lib/sameId.ts';
import type { Timer } from '#core/records/timer.ts';
import { useSelect } from '#core/store/useAppContext.ts';
import { rowLabel } from '#ui/lists/rowLabel.ts';
import { ProjectPickerButton } from '../../projects/ProjectPickerButton.tsx';
import { projectChanges } from '../projectChanges.ts';
import { useTimerActions } from '../useTimerActions.ts';

/** The project that a timer counts for, and the way to another one. */
export function TimerProject({ timer }: { readonly timer: Timer }) {
  const { save } = useTimerActions();
  const { project_name, client_name } = timer;
  // The timer's own project stays on offer after its status is no longer open, so the current
  // choice does not drop out of the list. The name on the timer is passed on as `unlisted`
  // besides.
  const projects = useSelect('projects', (all) =>
    all.filter(({ id, status }) => status === 'open' || sameId(id, timer.project_id)),
  );
  return (
    <ProjectPickerButton
      projects={projects}
      selectedProjectId={timer.project_id}
      unlisted={project_name ? { name: project_name, client_name } : undefined}
      placeholder="No Project"
      label={rowLabel('Project', timer.task_title)}
      className="[&_.tlm-project]:min-w-10"
      onSelect={(project) => void save(timer, (stored) => projectChanges(project, stored))}
    />
  );
}
