import type { MouseEvent, Ref } from 'react';
import { NavLink, type NavLinkProps, useLocation, useNavigate } from 'react-router';
import { useAppContext } from '#core/store/useAppContext.ts';
import { lastPlaceIn } from './lastPlaceIn.ts';

interface HeaderNavLinkProps extends Omit<NavLinkProps, 'to' | 'className' | 'style'> {
  readonly ref?: Ref<HTMLAnchorElement>;
  readonly href: string;
  readonly className?: string;
  /** Added on that page and on those below it. */
  readonly activeClassName?: string;
}

/** A way to a page of the application; to projects and invoices it leads where the person last was. */
export function HeaderNavLink({
  href,
  className = '',
  activeClassName = 'bg-fill text-primary-ink',
  onClick,
  ...attributes
}: HeaderNavLinkProps) {
  const { setItem } = useAppContext();
  const { pathname, search } = useLocation();
  const navigate = useNavigate();

  const follow = (event: MouseEvent<HTMLAnchorElement>) => {
    if (event.ctrlKey || event.metaKey || event.shiftKey || event.altKey) return; // opens in another tab
    onClick?.(event);
    if (event.defaultPrevented) return;
    setItem('editTaskId', undefined);
    setItem('editProjectId', undefined);
    const target = lastPlaceIn(href, pathname + search);
    if (target === href) return;
    event.preventDefault();
    void navigate(target);
  };

  return (
    <NavLink
      {...attributes}
      to={href}
      className={({ isActive }) => `${className} ${isActive ? activeClassName : ''}`}
      onClick={follow}
    />
  );
}
