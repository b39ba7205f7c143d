import type { Task } from '#core/records/task.ts';

interface AttributeTaskPickerProps {
  readonly isOpen: boolean;
  readonly onClose: () => void;
  readonly onSelect: (task: Task) => void;
  readonly title?: string;
}

/** Finds any task of the company by its title. */
export function AttributeTaskPicker(_: AttributeTaskPickerProps) {
  return null;
}
