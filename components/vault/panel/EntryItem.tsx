import { type ReactNode, type RefObject, useLayoutEffect, useRef } from 'react';
import { giveFocusBack } from '#ui/overlay/giveFocusBack.ts';
import { rememberOpener } from '#ui/overlay/openers.ts';

interface EntryItemProps {
  /** Gets the focus of an entry that goes. */
  readonly addButton: RefObject<Element | null>;
  /** Whether the form stands here, in place of the row. */
  readonly isForm: boolean;
  readonly children: ReactNode;
}

/** The place of an entry in its list. As a form closes, the focus goes back to the button that opened it. */
export function EntryItem({ addButton, isForm, children }: EntryItemProps) {
  const item = useRef<HTMLDivElement>(null);
  const form = useRef<Element>(null);

  useLayoutEffect(() => {
    const element = item.current!;
    rememberOpener(element, addButton.current);
    return () => giveFocusBack(element);
  }, [addButton]);

  useLayoutEffect(() => {
    const element = item.current!;
    if (isForm) {
      form.current = element.firstElementChild;
    } else if (form.current) {
      rememberOpener(form.current, element.querySelector('button')); // "Edit", which is there anew
      giveFocusBack(form.current);
    }
  }, [isForm]);

  return <div ref={item}>{children}</div>;
}
