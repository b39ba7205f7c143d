/*
 * Draws one entry of a menu, an icon before its label, and hands the click straight to its owner.
 */
import type { LucideIcon } from 'lucide-react';

interface PlanMenuItemProps {
  readonly icon: LucideIcon;
  readonly label: string;
  readonly onClick: () => void;
}

export function PlanMenuItem({ icon: Icon, label, onClick }: PlanMenuItemProps) {
  return (
    <button type="button" role="menuitem" className="tlm-menu-item" onClick={onClick}>
      <Icon className="tlm-i" />
      {label}
    </button>
  );
}
