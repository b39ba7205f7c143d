import { useLocation } from 'react-router';
import { sameId } from '#core/lib/sameId.ts';
import { useAppContext } from '#core/store/useAppContext.ts';
import { DialogOnDemand } from '#ui/dialogs/DialogOnDemand.tsx';
import { dialogs } from '../dialogs.ts';

/** The dialog of the task or project that is being edited; the page of the projects has its own. */
export function TaskProjectDialog() {
  const { state, setItem, batch } = useAppContext();
  const { editTaskId, editProjectId, currentView } = state;
  const { pathname } = useLocation();
  if (pathname === '/projects') return null;

  const isTaskOpenBelow = sameId(editTaskId, currentView?.id);
  const isOpen = Boolean((editTaskId && !isTaskOpenBelow) || editProjectId);
  const onClose = () =>
    batch(() => {
      setItem('editTaskId', undefined);
      setItem('editProjectId', undefined);
    });
  return <DialogOnDemand load={dialogs.taskProject} props={{ isOpen, isProjectsPage: false, onClose }} />;
}
