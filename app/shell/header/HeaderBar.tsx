import { Plus } from 'lucide-react';
import { useState } from 'react';
import { Link, useLocation } from 'react-router';
import { usePageEvent } from '#core/navigation/pageEvents.ts';
import { roleOf } from '#core/session/role.ts';
import { useAppContext, useSelect } from '#core/store/useAppContext.ts';
import { DialogOnDemand } from '#ui/dialogs/DialogOnDemand.tsx';
import { formatShortcutKeys } from '#ui/keyboard/formatShortcutKeys.ts';
import { KEYBOARD_SHORTCUTS } from '#ui/keyboard/shortcuts.ts';
import { usePreload } from '#ui/loading/usePreload.ts';
import { HoverTooltip } from '#ui/overlay/HoverTooltip.tsx';
import { dialogs } from '../../dialogs.ts';
import { PresentationSwitch } from '../presentation/PresentationSwitch.tsx';
import { useOfferedFeatures } from '../useOfferedFeatures.ts';
import { CompactMenu } from './CompactMenu.tsx';
import { HelpMenu } from './HelpMenu.tsx';
import { navigationFor } from './navigationFor.ts';
import { SearchButton } from './SearchButton.tsx';
import { SettingsButton } from './SettingsButton.tsx';
import { ThemeToggle } from './ThemeToggle.tsx';
import { useJobBoardCount } from './useJobBoardCount.ts';
import { UserMenu } from './UserMenu.tsx';
import { WideMenu } from './WideMenu.tsx';

/** The bar on top of every page of a signed-in person. */
export function HeaderBar() {
  const { setItem } = useAppContext();
  const isInOwnTasks = useLocation().pathname === '/my-tasks';
  const role = useSelect('userData', roleOf);
  const navigation = navigationFor(role, useOfferedFeatures());
  const jobBoardCount = useJobBoardCount(navigation.top.some(({ link }) => link === '/job-board'));
  const [isNewTaskOpen, setIsNewTaskOpen] = useState(false);
  usePreload(dialogs.newTask); // who presses its shortcut types on at once

  const addTask = () => {
    setItem('editTaskId', undefined);
    setItem('editProjectId', undefined);
    setIsNewTaskOpen(true);
  };
  usePageEvent('menu-bar-new-task', addTask);

  return (
    <header className="header-nav relative flex h-16 items-center gap-4 bg-surface px-6 max-sm:gap-2 max-sm:px-3">
      <Link
        to="/my-tasks"
        className="tlm-wordmark mr-1 text-[22px] leading-[64px] hover:no-underline max-sm:mr-0 max-sm:text-[18px]"
      >
        Tallowmere
      </Link>
      <CompactMenu navigation={navigation} jobBoardCount={jobBoardCount} onAddTask={addTask} />
      <WideMenu navigation={navigation} jobBoardCount={jobBoardCount} />
      <HoverTooltip
        text={`Add Task (${formatShortcutKeys(KEYBOARD_SHORTCUTS.NEW_TASK.keys)})`}
        className="max-sm:order-1"
      >
        <button
          type="button"
          className="tlm-btn btn-primary max-sm:w-10 max-sm:p-0"
          aria-label="Add Task"
          onClick={addTask}
        >
          <Plus className="tlm-i" />
          <span className="max-sm:hidden">Add Task</span>
        </button>
      </HoverTooltip>
      <span className="ml-auto flex gap-0.5">
        <SearchButton />
        <HelpMenu />
        <span className="flex gap-0.5 max-sm:hidden">
          <PresentationSwitch />
          <ThemeToggle />
          <SettingsButton />
        </span>
      </span>
      <span className="max-sm:order-2 max-sm:ml-2">
        <UserMenu />
      </span>
      <DialogOnDemand
        load={dialogs.newTask}
        props={{ isOpen: isNewTaskOpen, isForMe: isInOwnTasks, onClose: () => setIsNewTaskOpen(false) }}
      />
    </header>
  );
}
