import { Search } from 'lucide-react';
import { useState } from 'react';
import { flushSync } from 'react-dom';
import { loadOnDemand } from '#core/lib/loadOnDemand.ts';
import { raisePageEvent, usePageEvent } from '#core/navigation/pageEvents.ts';
import { Dialog } from '#ui/dialogs/Dialog.tsx';
import { ErrorBoundary } from '#ui/errors/ErrorBoundary.tsx';
import { formatShortcutKeys } from '#ui/keyboard/formatShortcutKeys.ts';
import { KEYBOARD_SHORTCUTS } from '#ui/keyboard/shortcuts.ts';
import { NOT_OPENED, OnDemand } from '#ui/loading/onDemand.tsx';
import { usePreload } from '#ui/loading/usePreload.ts';
import { HoverTooltip } from '#ui/overlay/HoverTooltip.tsx';

const loadSearch = () => loadOnDemand(() => import('../search/MagicSearchModal.tsx'));

/** Magic Search, which a key and the menu of phones open as well, wherever the button is hidden. */
export function SearchButton() {
  const [isOpen, setIsOpen] = useState(false);
  const close = () => setIsOpen(false);
  // Loaded ahead, and drawn at once (flushSync below): people press the shortcut and type on without waiting.
  usePreload(loadSearch);
  usePageEvent('toggleMagicSearch', () => {
    flushSync(() => setIsOpen(!isOpen));
    if (!isOpen) setTimeout(() => raisePageEvent('focusSearchInput'), 100);
  });
  return (
    <>
      <HoverTooltip
        text={`Magic Search (${formatShortcutKeys(KEYBOARD_SHORTCUTS.MAGIC_SEARCH.keys)})`}
        className="max-sm:hidden"
      >
        <button
          type="button"
          className="tlm-btn btn-ghost btn-icon"
          aria-label="Magic Search"
          aria-expanded={isOpen}
          onClick={() => setIsOpen(!isOpen)}
        >
          <Search className="tlm-i" />
        </button>
      </HoverTooltip>
      {isOpen && (
        <Dialog
          name="Magic Search"
          backdrop="bg-backdrop"
          className="absolute top-[50px] low:top-2 right-[3vw] w-[95vw] max-w-[1500px] bg-surface dark:bg-canvas"
          onClose={close}
        >
          <ErrorBoundary label="magic-search" {...NOT_OPENED} onReset={close}>
            <OnDemand load={loadSearch} props={{}} />
          </ErrorBoundary>
        </Dialog>
      )}
    </>
  );
}
