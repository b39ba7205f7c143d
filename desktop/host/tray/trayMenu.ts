import type { TrayState, TrayTimer } from '#core/desktop/messages.ts';
import type { Host } from '../host.ts';
import type { MenuItem } from '../platform.ts';
import { elapsedText } from './elapsedText.ts';

const LINE: MenuItem = { type: 'separator' };

/** What the tray's menu holds now. Its commands for tasks are carried out by the page. */
export function trayMenu(
  { activeTimers, recentTasks, currentBranch }: TrayState,
  { platform: { app }, mainWindow }: Pick<Host, 'platform' | 'mainWindow'>,
  checkForUpdate: () => Promise<void>,
  mayEnd: () => Promise<boolean>,
): MenuItem[] {
  function timerItem(timer: TrayTimer): MenuItem {
    const { taskId, taskTitle, isRunning } = timer;
    // The command is for the task: where another of its timers runs, that one is stopped.
    const stops = activeTimers.some((other) => other.taskId === taskId && other.isRunning);
    return {
      label: `${isRunning ? '▶️' : '⏸'} ${asTyped(taskTitle)} - ${elapsedText(timer)}`,
      submenu: [
        {
          label: stops ? 'Stop Timer' : 'Start Timer',
          click: () => mainWindow.deliver('toggle-timer', taskId, stops ? 'stop' : 'start'),
        },
        {
          label: 'View Task',
          click: () => {
            mainWindow.deliver('view-task', taskId);
            mainWindow.show();
          },
        },
      ],
    };
  }

  const timers = [{ label: '⏱️  Active Timers', enabled: false }, ...activeTimers.map(timerItem), LINE];
  const noTimers = [{ label: 'No Active Timers', enabled: false }, LINE];
  const branch = [{ label: `🌿 ${asTyped(currentBranch ?? '')}`, enabled: false }, LINE];
  const tasks = recentTasks.map(({ id, title }) => ({
    label: asTyped(title),
    click: () => mainWindow.deliver('start-task-timer', id),
  }));
  return [
    ...(activeTimers.length > 0 ? timers : noTimers),
    ...(currentBranch ? branch : []),
    ...(tasks.length > 0 ? [{ label: 'Recent Tasks', submenu: tasks }, LINE] : []),
    { label: 'Open Tallowmere', click: mainWindow.show },
    {
      label: 'New Task',
      click: () => {
        mainWindow.deliver('open-new-task-modal');
        mainWindow.show();
      },
    },
    { label: `Check for Updates (v${app.getVersion()})`, click: () => void checkForUpdate() },
    LINE,
    {
      label: 'Quit',
      click: async () => {
        if (!(await mayEnd())) return;
        mainWindow.current()?.destroy();
        app.quit(); // macOS lets programs outlive their windows
      },
    },
  ];
}

/** In a label, a single "&" would mark the next letter as the item's key, and vanish. */
function asTyped(text: string): string {
  return text.replaceAll('&', '&&');
}
