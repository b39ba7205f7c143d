import type { Id } from '../lib/sameId.ts';
import type { Contents } from './createContents.ts';
import type { CurrentView, ViewData } from './state.ts';

interface CloseOptions {
  /** Close without asking the guard. */
  readonly force?: boolean;
}

/** The one open detail view, the views below it, and the guard that may keep it open. */
export function viewActions({ now, setItem, batch }: Contents) {
  let guard: (() => unknown) | undefined;

  function show(view: CurrentView | undefined, below: readonly CurrentView[]): void {
    batch(() => {
      setItem('currentView', view);
      setItem('viewStack', below);
    });
  }

  function mayClose(options?: CloseOptions): boolean {
    return options?.force === true || guard?.() !== false;
  }

  return {
    openView(
      type: CurrentView['type'],
      id: Id,
      position: CurrentView['position'] = 'standalone',
      data?: ViewData,
    ): void {
      batch(() => {
        show({ type, id, position, data }, []);
        if (position === 'standalone') return;
        setItem('lastOpenedChatType', type);
        setItem('lastOpenedChatId', id);
      });
    },

    closeView(options?: CloseOptions): void {
      if (!mayClose(options)) return;
      const { viewStack } = now();
      show(viewStack.at(-1), viewStack.slice(0, -1));
    },

    /** Says whether the views were closed. */
    closeAllViews(options?: CloseOptions): boolean {
      const closes = mayClose(options);
      if (closes) show(undefined, []);
      return closes;
    },

    /** Goes back to the last view that stands alone, without asking the guard. */
    closeAttachedView(): void {
      const { currentView, viewStack } = now();
      if (currentView?.position !== 'attached') return;
      const at = viewStack.findLastIndex((view) => view.position !== 'attached');
      show(viewStack[at], viewStack.slice(0, Math.max(at, 0)));
    },

    /** The guard answers false to keep the view open. There is one at a time. */
    registerCloseGuard(next?: () => unknown): void {
      guard = next;
    },
  };
}
