import { CircleQuestionMark, ListTodo, Menu as MenuIcon, Search, X } from 'lucide-react';
import { raisePageEvent } from '#core/navigation/pageEvents.ts';
import { usePlaces } from '#core/navigation/usePlaces.ts';
import { Menu } from '#ui/overlay/Menu.tsx';
import { HeaderMenu } from './HeaderMenu.tsx';
import { isNarrow } from './isNarrow.ts';
import type { Navigation } from './navigationFor.ts';
import { NavMenuItem } from './NavMenuItem.tsx';

interface CompactMenuProps {
  readonly navigation: Navigation;
  readonly jobBoardCount: number;
  readonly onAddTask: () => void;
}

/** The navigation behind a button; on a phone with what the bar has no room for. */
export function CompactMenu({ navigation: { top, groups }, jobBoardCount, onAddTask }: CompactMenuProps) {
  const { hasDialog } = usePlaces();
  const actions = [
    { title: 'Add Task', Icon: ListTodo, isThere: hasDialog('newTask'), run: onAddTask },
    { title: 'Search', Icon: Search, isThere: true, run: () => raisePageEvent('toggleMagicSearch') },
    {
      title: 'Support',
      Icon: CircleQuestionMark,
      isThere: hasDialog('supportTickets'),
      run: () => raisePageEvent('open-support-ticket'),
    },
  ].filter(({ isThere }) => isThere);

  return (
    <span className={top.length + groups.length > 0 ? 'xl:hidden' : 'sm:hidden'}>
      <HeaderMenu
        label="Menu"
        button={(isOpen) => (isOpen ? <X className="tlm-i tlm-i-20" /> : <MenuIcon className="tlm-i tlm-i-20" />)}
        placement="bottom-start"
        panelClassName="min-w-[260px] xl:hidden"
      >
        {(close) => (
          <Menu label="Menu">
            {top.map((entry) => (
              <NavMenuItem
                key={entry.link}
                entry={entry}
                count={entry.link === '/job-board' ? jobBoardCount : 0}
                onPick={close}
              />
            ))}
            {groups.map(({ group, title, entries }) => (
              <div key={group} role="group" aria-label={title}>
                <p className="tlm-menu-title uppercase">{title}</p>
                {entries.map((entry) => (
                  <NavMenuItem key={entry.link} entry={entry} onPick={close} />
                ))}
              </div>
            ))}
            {isNarrow() && (
              <div role="group" aria-label="Quick Actions">
                <p className="tlm-menu-title uppercase">Quick Actions</p>
                {actions.map(({ title, Icon, run }) => (
                  <button
                    key={title}
                    type="button"
                    role="menuitem"
                    className="tlm-menu-item"
                    onClick={() => {
                      close();
                      run();
                    }}
                  >
                    <Icon className="tlm-i" />
                    {title}
                  </button>
                ))}
              </div>
            )}
          </Menu>
        )}
      </HeaderMenu>
    </span>
  );
}
