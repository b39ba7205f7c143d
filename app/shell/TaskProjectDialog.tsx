import { useEffect } from 'react';
import { useLocation } from 'react-router';
import { isTaskOnTop } from '#core/navigation/shownView.ts';
import { usePlaces } from '#core/navigation/usePlaces.ts';
import { useAppContext } from '#core/store/useAppContext.ts';
import { DialogOnDemand } from '#ui/dialogs/DialogOnDemand.tsx';
import { usePreload } from '#ui/loading/usePreload.ts';
import { dialogs, projectEditor } from '../dialogs.ts';
import { views } from '../views.ts';

/** The dialog of the task or project that is being edited; the page of the projects has its own. */
export function TaskProjectDialog() {
  const { state, setItem, batch, openView } = useAppContext();
  const { editTaskId, editProjectId, currentView, chatDrawerOpen } = state;
  const { pathname } = useLocation();
  const { hasProjectEditor } = usePlaces();

  usePreload(views.task);
  usePreload(dialogs.taskProject);

  // Until there is an editor, the project is shown.
  useEffect(() => {
    if (hasProjectEditor || !editProjectId) return;
    batch(() => {
      setItem('editProjectId', undefined);
      if (!editTaskId) openView('project', editProjectId);
    });
  }, [hasProjectEditor, editTaskId, editProjectId, setItem, batch, openView]);
  if (pathname === '/projects') return null;

  const isOpen = isTaskOnTop({ editTaskId, currentView, chatDrawerOpen }) || Boolean(editProjectId && hasProjectEditor);
  const onClose = () =>
    batch(() => {
      setItem('editTaskId', undefined);
      setItem('editProjectId', undefined);
    });
  return <DialogOnDemand load={dialogs.taskProject} props={{ isOpen, projectEditor, onClose }} />;
}
