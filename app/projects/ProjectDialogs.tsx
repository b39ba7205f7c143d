import { loadOnDemand } from '#core/lib/loadOnDemand.ts';
import { isTaskOnTop } from '#core/navigation/shownView.ts';
import type { Project } from '#core/records/project.ts';
import { useAppContext } from '#core/store/useAppContext.ts';
import { DialogOnDemand } from '#ui/dialogs/DialogOnDemand.tsx';
import { usePreload } from '#ui/loading/usePreload.ts';
import type { PageDialog } from './usePageDialog.ts';

interface ProjectDialogsProps {
  readonly open: PageDialog | undefined;
  readonly onOpen: (dialog: PageDialog | undefined) => void;
  /** The one in view. */
  readonly project: Project | undefined;
}

const newTask = () => loadOnDemand(() => import('#components/tasks/create/NewTaskModal.tsx'));
const task = () =>
  loadOnDemand(() => import('#components/tasks/frame/TaskProjectModal.tsx')).then(({ TaskProjectModal }) => ({
    default: TaskProjectModal,
  }));
const projectEditor = () => loadOnDemand(() => import('#components/projectEditor/ProjectEditor.tsx'));
const editProject = () => loadOnDemand(() => import('./EditProjectModal.tsx'));
const nextWorkDay = () => loadOnDemand(() => import('#components/tasks/nextWorkDay/NextWorkDayModal.tsx'));
const inviteGuest = () => loadOnDemand(() => import('./header/InviteProjectGuestModal.tsx'));

/** Everything that opens over the page. */
export function ProjectDialogs({ open, onOpen, project }: ProjectDialogsProps) {
  const { state, setItem } = useAppContext();
  const { editTaskId, editProjectId, currentView, chatDrawerOpen, selectedTaskUserId } = state;
  const isTaskOpen = isTaskOnTop({ editTaskId, currentView, chatDrawerOpen });
  usePreload(task);
  usePreload(editProject);
  const close = () => onOpen(undefined);
  return (
    <>
      <DialogOnDemand
        load={newTask}
        props={{ isOpen: open === 'newTask', onClose: close, preselectedProject: project }}
      />
      <DialogOnDemand load={inviteGuest} props={{ isOpen: open === 'inviteGuest', onClose: close, project }} />
      <DialogOnDemand
        load={editProject}
        props={{
          isOpen: editProjectId !== undefined && !isTaskOpen, // it comes back when the task is closed
          onClose: () => setItem('editProjectId', undefined),
          projectId: editProjectId,
        }}
      />
      <DialogOnDemand
        load={task}
        props={{
          isOpen: isTaskOpen,
          onClose: () => setItem('editTaskId', undefined),
          projectEditor,
        }}
      />
      <DialogOnDemand
        load={nextWorkDay}
        props={{
          isOpen: selectedTaskUserId !== undefined,
          onClose: () => setItem('selectedTaskUserId', undefined),
          taskUserId: selectedTaskUserId,
        }}
      />
    </>
  );
}
