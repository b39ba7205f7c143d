import type { ReactNode } from 'react';
import { Link } from 'react-router';
import { usePlaces } from '#core/navigation/usePlaces.ts';

interface MenuLinkProps {
  readonly to: string;
  readonly icon: ReactNode;
  readonly tourStop?: string;
  readonly onPick: () => void;
  readonly children: ReactNode;
}

/** The way to a page, as the entry of a menu; nothing while there is no such page. */
export function MenuLink({ to, icon, tourStop, onPick, children }: MenuLinkProps) {
  const { hasPage } = usePlaces();
  if (!hasPage(to)) return null;
  return (
    <Link to={to} role="menuitem" className="tlm-menu-item" data-tour={tourStop} onClick={onPick}>
      {icon}
      {children}
    </Link>
  );
}
