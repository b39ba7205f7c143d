import { useLocation } from 'react-router';
import { loadOnDemand } from '#core/lib/loadOnDemand.ts';
import { useAppContext } from '#core/store/useAppContext.ts';
import { DialogOnDemand } from '#ui/dialogs/DialogOnDemand.tsx';

/** Pages that render this dialog themselves. */
const LISTS_OF_TASKS = ['/my-tasks', '/projects'];

const load = () => loadOnDemand(() => import('#components/tasks/nextWorkDay/NextWorkDayModal.tsx'));

/** Asks for the next work day of a task that was taken off today's plan, wherever that was done. */
export function NextWorkDayDialog() {
  const { state, setItem } = useAppContext();
  const { selectedTaskUserId: taskUserId } = state;
  const { pathname } = useLocation();
  if (LISTS_OF_TASKS.includes(pathname)) return null;
  const onClose = () => setItem('selectedTaskUserId', undefined);
  return <DialogOnDemand load={load} props={{ isOpen: taskUserId !== undefined, onClose, taskUserId }} />;
}
