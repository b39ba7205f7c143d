import { Dropdown } from '#ui/overlay/Dropdown.tsx';
import { Menu } from '#ui/overlay/Menu.tsx';
import type { PanelProps } from './HeaderPanel.tsx';
import type { Navigation } from './navigationFor.ts';
import { NavMenuItem } from './NavMenuItem.tsx';

interface NavGroupPanelProps extends PanelProps {
  readonly group: Navigation['groups'][number];
  readonly takesFocus: boolean;
}

export function NavGroupPanel({ group, takesFocus, ...panel }: NavGroupPanelProps) {
  return (
    // The gap is padding of the panel: with a real gap the pointer would leave on its way, and the panel close.
    <Dropdown {...panel} gap={0} className="pt-2 max-xl:hidden">
      <div className="tlm-menu w-48">
        <Menu label={group.title} takesFocus={takesFocus}>
          {group.entries.map((entry) => (
            <NavMenuItem key={entry.link} entry={entry} onPick={panel.onClose} />
          ))}
        </Menu>
      </div>
    </Dropdown>
  );
}
