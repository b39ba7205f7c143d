import type { NavEntry } from '#core/navigation/navMenu.ts';
import { useAppContext } from '#core/store/useAppContext.ts';
import { HeaderNavLink } from './HeaderNavLink.tsx';
import { MENU_ICONS } from './menuIcons.ts';

interface NavMenuItemProps {
  readonly entry: NavEntry;
  /** What waits there. */
  readonly count?: number;
  readonly onPick: () => void;
}

/** A page of the navigation, as the entry of a menu. */
export function NavMenuItem({ entry: { link, title }, count = 0, onPick }: NavMenuItemProps) {
  const { closeAllViews } = useAppContext();
  const Icon = MENU_ICONS[link];
  const follow = () => {
    closeAllViews();
    onPick();
  };
  return (
    <HeaderNavLink href={link} role="menuitem" className="tlm-menu-item" activeClassName="is-current" onClick={follow}>
      {Icon ? <Icon className="tlm-i" /> : <i className="w-4" />}
      <span className="flex-1">{title}</span>
      {count > 0 && <span className="tlm-count bg-success">{count}</span>}
    </HeaderNavLink>
  );
}
