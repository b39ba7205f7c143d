import type { LucideIcon } from 'lucide-react';
import { type ReactNode, useRef, useState } from 'react';
import { IconButton } from '#ui/forms/IconButton.tsx';
import { Dropdown } from '#ui/overlay/Dropdown.tsx';

interface CardMenuProps {
  readonly Icon: LucideIcon;
  readonly label: string;
  /** The title of the card. */
  readonly subject: string;
  readonly children: (close: () => void) => ReactNode;
}

/** A button of a card that opens a menu. */
export function CardMenu({ Icon, label, subject, children }: CardMenuProps) {
  const [isOpen, setIsOpen] = useState(false);
  const trigger = useRef<HTMLButtonElement>(null);
  const close = () => setIsOpen(false);
  return (
    <>
      <IconButton
        ref={trigger}
        Icon={Icon}
        label={label}
        subject={subject}
        aria-haspopup="menu"
        aria-expanded={isOpen}
        onClick={() => setIsOpen(!isOpen)}
      />
      <Dropdown isOpen={isOpen} trigger={trigger} placement="bottom-end" className="tlm-menu w-52" onClose={close}>
        {children(close)}
      </Dropdown>
    </>
  );
}
