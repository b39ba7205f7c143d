import type { KeyboardEvent, ReactNode } from 'react';
import { isComposing } from '#ui/keyboard/isComposing.ts';

interface ClosedByEscapeProps {
  readonly onClose: () => void;
  readonly className?: string;
  readonly children: ReactNode;
}

/** A field or question inside a message: the key closes that, and nothing around it. */
export function ClosedByEscape({ onClose, className = 'contents', children }: ClosedByEscapeProps) {
  const onKeyDown = (event: KeyboardEvent) => {
    // What lies over it, such as a menu of the editor, takes the key first.
    if (event.key !== 'Escape' || event.defaultPrevented || isComposing(event.nativeEvent)) return;
    if (!event.currentTarget.contains(event.target as Node)) return;
    event.preventDefault();
    event.stopPropagation();
    onClose();
  };
  return (
    <div role="presentation" className={className} onKeyDown={onKeyDown}>
      {children}
    </div>
  );
}
