import { Checkbox } from './Checkbox.tsx';
import { InputLabel } from './InputLabel.tsx';

interface FilterCheckboxProps {
  readonly id: string;
  readonly label: string;
  readonly isChecked: boolean;
  readonly onChange: (isChecked: boolean) => void;
}

export function FilterCheckbox({ id, label, isChecked, onChange }: FilterCheckboxProps) {
  return (
    <span className="flex items-center gap-2 whitespace-nowrap">
      <Checkbox id={id} checked={isChecked} onChange={(event) => onChange(event.target.checked)} />
      <InputLabel htmlFor={id} value={label} className="m-0" />
    </span>
  );
}
