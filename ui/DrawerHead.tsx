import { type LucideIcon, X } from 'lucide-react';
import { type ReactNode, useContext } from 'react';
import { StoreContext } from '#core/store/useAppContext.ts';

interface DrawerHeadProps {
  readonly Icon: LucideIcon;
  readonly title: string;
  /** What else stands beside the title. */
  readonly children?: ReactNode;
}

/** The first line of a drawer at the right: what it is, and the way out of it. */
export function DrawerHead({ Icon, title, children }: DrawerHeadProps) {
  const store = useContext(StoreContext)!;
  return (
    <div className="tlm-drawer-head">
      <Icon className="tlm-i" />
      <h2>{title}</h2>
      {children}
      <button
        type="button"
        className="tlm-btn btn-ghost btn-icon ml-auto"
        aria-label="Close"
        onClick={() => store.setItem('openDrawer', undefined)}
      >
        <X className="tlm-i" />
      </button>
    </div>
  );
}
