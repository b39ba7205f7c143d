import { useContext, useEffect } from 'react';
import { useBranchOfWork } from '#components/timers/start/useBranchOfWork.ts';
import { noteTrayCommand } from '#core/desktop/callToQuestion.ts';
import { desktopBridge } from '#core/desktop/desktopBridge.ts';
import { raisePageEvent } from '#core/navigation/pageEvents.ts';
import { StoreContext } from '#core/store/useAppContext.ts';
import { useToday } from '#ui/hooks/useToday.ts';
import { reportAgentFailures } from './reportAgentFailures.ts';
import { syncDesktop } from './syncDesktop.ts';
import { syncSession } from './syncSession.ts';
import { useTrayCommands } from './useTrayCommands.ts';

/**
 * Tells the desktop who is signed in, feeds its tray and badge, carries out the tray's commands, takes repositories to the
 * branches of tasks, and tells of agents.
 */
export function useDesktopBridge(): void {
  const store = useContext(StoreContext)!;
  const today = useToday();
  // Subscribes to the store by itself, since a hook would draw the whole frame again with every timer. Starts anew each
  // day, whose timers the tray lists.
  useEffect(() => syncDesktop(store), [store, today]);
  useEffect(() => syncSession(store), [store]);
  useEffect(() => reportAgentFailures(store), [store]);
  useEffect(forwardTrayCommands, []);
  useTrayCommands();
  useBranchOfWork();
}

/** Passes the tray's commands on to whatever part of the page carries them out. */
function forwardTrayCommands(): () => void {
  const bridge = desktopBridge();
  const stops = [
    bridge?.on?.('toggle-timer', (taskId, command) => {
      noteTrayCommand();
      raisePageEvent('menu-bar-toggle-timer', { taskId, command });
    }),
    bridge?.on?.('view-task', (taskId) => raisePageEvent('menu-bar-view-task', { taskId })),
    bridge?.on?.('start-task-timer', (taskId) => {
      noteTrayCommand();
      raisePageEvent('menu-bar-start-task', { taskId });
    }),
    bridge?.on?.('open-new-task-modal', () => raisePageEvent('menu-bar-new-task')),
  ];
  return () => stops.forEach((stop) => stop?.());
}
