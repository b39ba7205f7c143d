import { useLayoutEffect } from 'react';

/** Tells screen readers whether the text has a list to choose from, and which option is reached, if any. */
export function useCombobox(text: HTMLElement, listId: string, isOpen: boolean, option: string | undefined): void {
  useLayoutEffect(() => {
    const isTextArea = text instanceof HTMLTextAreaElement; // which stays a text box for them
    const told = {
      ...(!isTextArea && {
        role: 'combobox',
        'aria-multiline': null, // no attribute of that role
        'aria-expanded': String(isOpen),
      }),
      'aria-autocomplete': 'list',
      'aria-controls': isOpen ? listId : null,
      'aria-activedescendant': option ?? null,
    };
    const before = Object.keys(told).map((name) => [name, text.getAttribute(name)] as const);
    setAttributes(text, Object.entries(told));
    return () => setAttributes(text, before);
  }, [text, listId, isOpen, option]);
}

function setAttributes(element: HTMLElement, attributes: readonly (readonly [name: string, value: string | null])[]) {
  for (const [name, value] of attributes) {
    if (value === null) element.removeAttribute(name);
    else element.setAttribute(name, value);
  }
}
