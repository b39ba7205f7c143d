import type { ReactNode } from 'react';

interface PopoverAnchorProps {
  readonly isOpen: boolean;
  /** Places itself relative to this wrapper. */
  readonly content: ReactNode;
  readonly children: ReactNode;
}

export function PopoverAnchor({ isOpen, content, children }: PopoverAnchorProps) {
  return (
    <div className="relative">
      {children}
      {isOpen && content}
    </div>
  );
}
