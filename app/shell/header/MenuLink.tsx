import type { ReactNode } from 'react';
import { Link } from 'react-router';

interface MenuLinkProps {
  readonly to: string;
  readonly icon: ReactNode;
  readonly tourStop?: string;
  readonly onPick: () => void;
  readonly children: ReactNode;
}

/** The way to a page, as the entry of a menu. */
export function MenuLink({ to, icon, tourStop, onPick, children }: MenuLinkProps) {
  return (
    <Link to={to} role="menuitem" className="tlm-menu-item" data-tour={tourStop} onClick={onPick}>
      {icon}
      {children}
    </Link>
  );
}
