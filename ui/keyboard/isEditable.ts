/** Whether keys that are pressed while `element` has the focus are for typing. */
export function isEditable(element: Element | null): boolean {
  return (
    element !== null &&
    (element.matches('input, textarea, select') || (element as HTMLElement).contentEditable === 'true')
  );
}
