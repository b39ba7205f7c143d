import { Plus } from 'lucide-react';
import { MenuButton } from '#ui/overlay/MenuButton.tsx';

interface AddBlockMenuProps {
  /** What is planned on the day: ids of plan entries with their titles. */
  readonly planned: readonly { readonly id: string; readonly title: string }[];
  /** Gets the plan entry, null for a free block. */
  readonly onAdd: (entryId: string | null) => void;
}

/** Blocks time without a drag: keys lead to it, and fingers have it in view. */
export function AddBlockMenu({ planned, onAdd }: AddBlockMenuProps) {
  const choices = [{ id: null, title: 'Time block' }, ...planned];
  return (
    <div className="tlm-add-block">
      <MenuButton
        Icon={Plus}
        size="md"
        label="Block time"
        placement="top-end"
        menuClassName="tlm-menu tlm-scrollbar max-h-80 w-60 overflow-auto"
        entries={choices.map(({ id, title }) => ({ label: title, onPick: () => onAdd(id) }))}
      />
    </div>
  );
}
