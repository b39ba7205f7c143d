import type { ReactNode, RefObject } from 'react';
import { Dropdown } from '#ui/overlay/Dropdown.tsx';

/** What the header tells each panel that one of its buttons opens. */
export interface PanelProps {
  readonly isOpen: boolean;
  readonly trigger: RefObject<HTMLElement | null>;
  readonly onClose: () => void;
}

interface HeaderPanelProps extends PanelProps {
  readonly placement: 'bottom-start' | 'bottom-end';
  readonly className: string;
  readonly children: ReactNode;
}

/** A long menu keeps inside the window and scrolls. */
export const PANEL = 'tlm-menu tlm-scrollbar max-h-[calc(100dvh-5rem)] max-w-[calc(100vw-1.5rem)] overflow-y-auto';

/** The panel under a button of the header. */
export function HeaderPanel({ className, ...props }: HeaderPanelProps) {
  return <Dropdown {...props} gap={8} className={`${PANEL} ${className}`} />;
}
