import { useImperativeHandle, useLayoutEffect, useRef, type Ref, type RefObject } from 'react';

/** For a field that takes the focus when told to: its reference, which is shared with its caller's, if any. */
export function useFieldFocus<Field extends HTMLElement>(
  isFocused: boolean,
  callersRef: Ref<Field> | undefined,
): RefObject<Field | null> {
  const field = useRef<Field>(null);
  useImperativeHandle(callersRef, () => field.current!, []);
  // Before the dialog around it looks whether anything inside has the focus.
  useLayoutEffect(() => {
    if (isFocused) field.current!.focus();
  }, [isFocused]);
  return field;
}
