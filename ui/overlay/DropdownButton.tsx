import { useId, useImperativeHandle, useRef, useState, type ComponentProps, type ReactNode } from 'react';
import { Dropdown } from './Dropdown.tsx';

interface DropdownButtonProps extends Omit<ComponentProps<'button'>, 'type' | 'onClick'> {
  /** Names the panel. */
  readonly panelLabel: string;
  /** The panel's look. */
  readonly panelClassName?: string;
  /** Only Escape and what is inside close the panel. */
  readonly isSticky?: boolean;
  readonly onOpen?: (() => void) | undefined;
  readonly panel: (close: () => void) => ReactNode;
}

/** A field that shows what is chosen and opens a panel to choose something else. */
export function DropdownButton({
  ref,
  panelLabel,
  panelClassName,
  isSticky,
  onOpen,
  panel,
  ...button
}: DropdownButtonProps) {
  const [isOpen, setIsOpen] = useState(false);
  const trigger = useRef<HTMLButtonElement>(null);
  useImperativeHandle(ref, () => trigger.current!, []);
  const panelId = useId();
  const close = () => setIsOpen(false);

  return (
    <>
      <button
        {...button}
        ref={trigger}
        type="button"
        role="combobox"
        aria-haspopup="dialog"
        aria-expanded={isOpen}
        aria-controls={panelId}
        onClick={() => {
          if (!isOpen) onOpen?.();
          setIsOpen(!isOpen);
        }}
      />
      <Dropdown
        isOpen={isOpen}
        isSticky={isSticky}
        id={panelId}
        label={panelLabel}
        trigger={trigger}
        className={panelClassName}
        onClose={close}
      >
        {panel(close)}
      </Dropdown>
    </>
  );
}
