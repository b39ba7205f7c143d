import { useRef, useState, type FocusEvent, type MouseEventHandler, type ReactNode } from 'react';
import type { ShownMessage } from '../chatRoom.ts';
import { MessageFrame } from './MessageFrame.tsx';
import { useMessageBox } from './useMessageBox.ts';

interface PointableMessageProps {
  readonly message: ShownMessage;
  readonly startsGroup: boolean;
  readonly isLast: boolean;
  /** What can be done with it, if anything. */
  readonly actions: ReactNode;
  readonly onContextMenu?: MouseEventHandler | undefined;
  readonly children: ReactNode;
}

/** Shows what can be done with a message while the pointer is over it, or a key or finger has brought the focus there. */
export function PointableMessage({
  message,
  startsGroup,
  isLast,
  actions,
  onContextMenu,
  children,
}: PointableMessageProps) {
  const pointer = useMessageBox('actions', message.id); // a picker that closes under the pointer hides where that leaves
  const [hasFocus, setHasFocus] = useState(false);
  const isTouched = useRef(false);
  const isEdited = useMessageBox('edit', message.id).isOpen;
  const isReactedTo = useMessageBox('reactions', message.id).isOpen;
  const offersActions = !message.delivery && !isEdited && (pointer.isOpen || hasFocus || isReactedTo);

  const onFocus = ({ target }: FocusEvent) => {
    const isField = target.matches('input, textarea, [contenteditable="true"]');
    if (!isField && (isTouched.current || target.matches(':focus-visible'))) setHasFocus(true);
  };
  return (
    <MessageFrame
      message={message}
      startsGroup={startsGroup}
      isLast={isLast}
      above={offersActions && actions}
      onContextMenu={onContextMenu}
      onPointerEnter={(event) => event.pointerType !== 'touch' && pointer.open()}
      onPointerLeave={pointer.close}
      onPointerDown={(event) => {
        isTouched.current = event.pointerType === 'touch';
      }}
      onPointerUp={(event) => {
        const row = event.currentTarget;
        if (event.pointerType === 'touch' && !row.contains(document.activeElement)) row.focus({ preventScroll: true });
      }}
      onFocus={onFocus}
      onBlur={(event) => !event.currentTarget.contains(event.relatedTarget) && setHasFocus(false)}
    >
      {children}
    </MessageFrame>
  );
}
