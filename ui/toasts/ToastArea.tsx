import './toasts.css';
import { useRef } from 'react';
import { ToastContainer } from 'react-toastify/unstyled';

/** Where toasts appear; each page has one. The "unstyled" build adds no style element, which the page would refuse. */
export function ToastArea() {
  const cameFrom = useRef<EventTarget>(null);
  return (
    <div
      role="presentation"
      onFocus={({ currentTarget, relatedTarget }) => {
        if (!currentTarget.contains(relatedTarget as Node | null)) cameFrom.current = relatedTarget;
      }}
      // Its buttons leave the focus to what somebody writes in.
      onMouseDown={(event) => (event.target as Element).closest('button') && event.preventDefault()}
      onClickCapture={({ detail }) => {
        // Pressed by keyboard: the toast will close, and would take the focus with it.
        if (detail === 0 && cameFrom.current instanceof HTMLElement) cameFrom.current.focus();
      }}
    >
      <ToastContainer />
    </div>
  );
}
