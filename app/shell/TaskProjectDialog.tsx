import { useEffect } from 'react';
import { useLocation } from 'react-router';
import { sameId } from '#core/lib/sameId.ts';
import { usePlaces } from '#core/navigation/usePlaces.ts';
import { useAppContext } from '#core/store/useAppContext.ts';
import { DialogOnDemand } from '#ui/dialogs/DialogOnDemand.tsx';
import { dialogs } from '../dialogs.ts';

/** The dialog of the task or project that is being edited; the page of the projects has its own. */
export function TaskProjectDialog() {
  const { state, setItem, batch, openView } = useAppContext();
  const { editTaskId, editProjectId, currentView } = state;
  const { pathname } = useLocation();
  const { hasProjectEditor } = usePlaces();

  // Until there is the dialog, what would be edited is shown.
  useEffect(() => {
    const [type, id] = editTaskId ? (['task', editTaskId] as const) : (['project', editProjectId] as const);
    if (hasProjectEditor || !id) return;
    batch(() => {
      setItem('editTaskId', undefined);
      setItem('editProjectId', undefined);
      openView(type, id);
    });
  }, [hasProjectEditor, editTaskId, editProjectId, setItem, batch, openView]);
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
