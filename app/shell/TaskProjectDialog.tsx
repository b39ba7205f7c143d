import { useLocation } from 'react-router';
import { isTaskOnTop } from '#core/navigation/shownView.ts';
import { useAppContext } from '#core/store/useAppContext.ts';
import { DialogOnDemand } from '#ui/dialogs/DialogOnDemand.tsx';
import { usePreload } from '#ui/loading/usePreload.ts';
import { commitmentComposer, dialogs, projectEditor } from '../dialogs.ts';
import { views } from '../views.ts';

/** The dialog of the task or project that is being edited; the page of the projects has its own. */
export function TaskProjectDialog() {
  const { state, setItem, batch } = useAppContext();
  const { editTaskId, editProjectId, currentView, chatDrawerOpen } = state;
  const { pathname } = useLocation();

  usePreload(views.task);
  usePreload(dialogs.taskProject);

  if (pathname === '/projects') return null;

  const isOpen = isTaskOnTop({ editTaskId, currentView, chatDrawerOpen }) || Boolean(editProjectId);
  const onClose = () =>
    batch(() => {
      setItem('editTaskId', undefined);
      setItem('editProjectId', undefined);
    });
  return <DialogOnDemand load={dialogs.taskProject} props={{ isOpen, projectEditor, commitmentComposer, onClose }} />;
}
