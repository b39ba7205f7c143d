import { useEffect } from 'react';
import { useAppContext, useSelect } from '#core/store/useAppContext.ts';
import { isComposing } from '#ui/keyboard/isComposing.ts';

const FIELDS =
  'textarea, [contenteditable]:not([contenteditable="false"]), input:not([type="checkbox"], [type="radio"])';

/** Escape closes the view that stands alone over the page, unless somebody types or a menu or dialog lies above it. */
export function useEscapeFromView(): void {
  const { closeView } = useAppContext();
  const isOpen = useSelect('currentView', (view) => view?.position === 'standalone');

  useEffect(() => {
    if (!isOpen) return;
    const onKeyDown = (event: KeyboardEvent) => {
      if (event.key !== 'Escape' || event.defaultPrevented || isComposing(event)) return;
      if (!(event.target instanceof Element && event.target.closest(FIELDS))) closeView();
    };
    // Menus and dialogs listen at the document and stop the event there, so it never reaches the window.
    window.addEventListener('keydown', onKeyDown);
    return () => window.removeEventListener('keydown', onKeyDown);
  }, [isOpen, closeView]);
}
