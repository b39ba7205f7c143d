import { useRef, useState, type ReactNode } from 'react';
import { Dropdown } from '#ui/overlay/Dropdown.tsx';
import { HoverTooltip } from '#ui/overlay/HoverTooltip.tsx';

interface HeaderMenuProps {
  readonly id?: string;
  /** Names the button. */
  readonly label: string;
  readonly tooltip?: string;
  /** What is seen of it. */
  readonly button: (isOpen: boolean) => ReactNode;
  readonly className?: string;
  readonly placement: 'bottom-start' | 'bottom-end';
  readonly panelClassName: string;
  readonly children: (close: () => void) => ReactNode;
}

/** A long menu keeps inside the window and scrolls. */
export const PANEL = 'tlm-menu tlm-scrollbar max-h-[calc(100dvh-5rem)] max-w-[calc(100vw-1.5rem)] overflow-y-auto';

/** A button of the header with a menu under it. */
export function HeaderMenu({
  id,
  label,
  tooltip,
  button,
  className = 'tlm-btn btn-ghost btn-icon relative',
  placement,
  panelClassName,
  children,
}: HeaderMenuProps) {
  const [isOpen, setIsOpen] = useState(false);
  const trigger = useRef<HTMLButtonElement>(null);
  const close = () => setIsOpen(false);
  return (
    <>
      <HoverTooltip text={tooltip} className="inline-flex">
        <button
          ref={trigger}
          id={id}
          type="button"
          className={className}
          aria-label={label}
          aria-haspopup="menu"
          aria-expanded={isOpen}
          onClick={() => setIsOpen(!isOpen)}
        >
          {button(isOpen)}
        </button>
      </HoverTooltip>
      <Dropdown
        isOpen={isOpen}
        trigger={trigger}
        onClose={close}
        placement={placement}
        gap={8}
        className={`${PANEL} ${panelClassName}`}
      >
        {children(close)}
      </Dropdown>
    </>
  );
}
