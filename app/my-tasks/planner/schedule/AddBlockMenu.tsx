import { Plus } from 'lucide-react';
import { useRef, useState } from 'react';
import { IconButton } from '#ui/forms/IconButton.tsx';
import { Dropdown } from '#ui/overlay/Dropdown.tsx';
import { Menu } from '#ui/overlay/Menu.tsx';

interface AddBlockMenuProps {
  /** What is planned on the day: ids of plan entries with their titles. */
  readonly planned: readonly { readonly id: string; readonly title: string }[];
  /** Gets the plan entry, null for a free block. */
  readonly onAdd: (entryId: string | null) => void;
}

/** Blocks time without a drag: keys lead to it, and fingers have it in view. */
export function AddBlockMenu({ planned, onAdd }: AddBlockMenuProps) {
  const [isOpen, setIsOpen] = useState(false);
  const trigger = useRef<HTMLButtonElement>(null);
  const choices = [{ id: null, title: 'Time block' }, ...planned];
  return (
    <div className="tlm-add-block">
      <IconButton
        ref={trigger}
        Icon={Plus}
        size="md"
        label="Block time"
        aria-haspopup="menu"
        aria-expanded={isOpen}
        onClick={() => setIsOpen(!isOpen)}
      />
      <Dropdown
        isOpen={isOpen}
        trigger={trigger}
        placement="top-end"
        className="tlm-menu tlm-scrollbar max-h-80 w-60 overflow-auto"
        onClose={() => setIsOpen(false)}
      >
        <Menu label="Block time">
          {choices.map(({ id, title }) => (
            <button
              key={id}
              type="button"
              role="menuitem"
              className="tlm-menu-item"
              onClick={() => {
                setIsOpen(false);
                onAdd(id);
              }}
            >
              <span className="truncate">{title}</span>
            </button>
          ))}
        </Menu>
      </Dropdown>
    </div>
  );
}
