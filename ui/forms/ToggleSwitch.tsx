import type { ComponentProps, MouseEventHandler } from 'react';
import { dropHeldEnter } from '../keyboard/dropHeldEnter.ts';

interface ToggleSwitchProps extends Omit<ComponentProps<'button'>, 'type' | 'role' | 'onClick' | 'onToggle'> {
  readonly isChecked: boolean;
  /** The switch moves only when the caller changes `isChecked`. */
  readonly onToggle: MouseEventHandler<HTMLButtonElement>;
  /** Stands after the switch and names it; without a text give an `aria-label`. */
  readonly text?: string;
  /** In rows that stand close together; to a finger it is as large as any. */
  readonly isSmall?: boolean;
}

export function ToggleSwitch({
  isChecked,
  onToggle,
  text = '',
  isSmall = false,
  className = '',
  'aria-label': name = text,
  ...others
}: ToggleSwitchProps) {
  return (
    <span className={`inline-flex items-center gap-2 ${className}`}>
      <button
        onKeyDown={dropHeldEnter}
        {...others}
        type="button"
        role="switch"
        aria-checked={isChecked}
        aria-label={name}
        className={`tlm-switch ${isSmall ? 'is-small' : ''}`}
        onClick={onToggle}
      />
      {text && <span className="text-14 font-medium">{text}</span>}
    </span>
  );
}
