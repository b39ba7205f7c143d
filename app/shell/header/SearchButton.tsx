import { Search } from 'lucide-react';
import { useEffect, useLayoutEffect, useRef, useState, type RefObject } from 'react';
import { flushSync } from 'react-dom';
import { loadOnDemand } from '#core/lib/loadOnDemand.ts';
import { raisePageEvent, usePageEvent } from '#core/navigation/pageEvents.ts';
import { ErrorBoundary } from '#ui/errors/ErrorBoundary.tsx';
import { formatShortcutKeys } from '#ui/keyboard/formatShortcutKeys.ts';
import { KEYBOARD_SHORTCUTS } from '#ui/keyboard/shortcuts.ts';
import { NOT_OPENED, OnDemand, preload } from '#ui/loading/onDemand.tsx';
import { giveFocusBack } from '#ui/overlay/giveFocusBack.ts';
import { HoverTooltip } from '#ui/overlay/HoverTooltip.tsx';
import { rememberOpener } from '#ui/overlay/openers.ts';
import { useOverlayZ } from '#ui/overlay/overlayStack.ts';
import { useClickOutside } from '#ui/overlay/useClickOutside.ts';
import { useEscape } from '#ui/overlay/useEscape.ts';

const loadSearch = () => loadOnDemand(() => import('../search/MagicSearchModal.tsx'));
/** When the page has had its turn. */
const LOADED_AFTER_MS = 1000;

/** Magic Search, which a key and the menu of phones open as well, wherever the button is hidden. */
export function SearchButton() {
  const [isOpen, setIsOpen] = useState(false);
  const button = useRef<HTMLButtonElement>(null);
  // Whoever presses the key types on at once: the code is there by then, and the field before the next key.
  useEffect(() => {
    const timer = setTimeout(() => void preload(loadSearch).catch(() => {}), LOADED_AFTER_MS); // told when it is opened
    return () => clearTimeout(timer);
  }, []);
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
          ref={button}
          type="button"
          className="tlm-btn btn-ghost btn-icon"
          aria-label="Magic Search"
          aria-expanded={isOpen}
          onClick={() => setIsOpen(!isOpen)}
        >
          <Search className="tlm-i" />
        </button>
      </HoverTooltip>
      {isOpen && <SearchPanel button={button} onClose={() => setIsOpen(false)} />}
    </>
  );
}

interface SearchPanelProps {
  readonly button: RefObject<HTMLElement | null>;
  readonly onClose: () => void;
}

function SearchPanel({ button, onClose }: SearchPanelProps) {
  const panel = useRef<HTMLDivElement>(null);
  const [opener] = useState(() => document.activeElement);
  useEscape(onClose, useOverlayZ());
  useClickOutside(panel, onClose, button);
  useLayoutEffect(() => {
    const element = panel.current!;
    rememberOpener(element, opener);
    return () => giveFocusBack(element);
  }, [opener]);
  return (
    <div ref={panel}>
      <ErrorBoundary label="magic-search" {...NOT_OPENED} onReset={onClose}>
        <OnDemand load={loadSearch} props={{}} />
      </ErrorBoundary>
    </div>
  );
}
