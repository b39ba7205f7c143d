import { useState } from 'react';
import { loadOnDemand } from '#core/lib/loadOnDemand.ts';
import { usePageEvent } from '#core/navigation/pageEvents.ts';
import { usePlaces } from '#core/navigation/usePlaces.ts';
import { useAppContext } from '#core/store/useAppContext.ts';
import { DialogOnDemand } from '#ui/dialogs/DialogOnDemand.tsx';

const addTimerModal = () =>
  loadOnDemand(() => import('#components/timers/add/AddTimerModal.tsx')).then(({ AddTimerModal }) => ({
    default: AddTimerModal,
  }));

/** What the tray's "New Task" leads to for as long as new tasks have no dialog: the work is recorded by itself. */
export function TrayTimerDialog() {
  const { setItem } = useAppContext();
  const hasNewTask = usePlaces().hasDialog('newTask');
  const [isOpen, setIsOpen] = useState(false);
  usePageEvent('menu-bar-new-task', () => {
    if (hasNewTask) return;
    setItem('openDrawer', 'timer');
    setIsOpen(true);
  });
  return <DialogOnDemand load={addTimerModal} props={{ isOpen, onClose: () => setIsOpen(false) }} />;
}
