import { type Id, sameId } from '../lib/sameId.ts';
import type { Contents } from './createContents.ts';
import type { CurrentView, ViewData } from './state.ts';

/** Answers false to keep the view open, and may call `goOn` later on. */
type CloseGuard = (goOn: () => void) => unknown;

/** A dialog may lie over the views, and goes with them. */
type GuardPlace = 'view' | 'above';

interface CloseOptions {
  /** Close without asking the guard. */
  readonly force?: boolean;
}

/** The one open detail view, the views below it, and the guard that may keep it open. */
export function viewActions({ now, setItem, batch }: Contents) {
  const guards: Partial<Record<GuardPlace, CloseGuard | undefined>> = {};

  function show(view: CurrentView | undefined, below: readonly CurrentView[]): void {
    batch(() => {
      setItem('currentView', view);
      setItem('viewStack', below);
    });
  }

  /** Says whether the step was taken: the guard may hold it back. */
  function unlessKept(step: () => void, options?: CloseOptions): boolean {
    const ask = ([place, ...others]: readonly GuardPlace[]): boolean => {
      if (!place) {
        step();
        return true;
      }
      return guards[place]?.(() => void ask(others)) !== false && ask(others);
    };
    return ask(options?.force ? [] : ['above', 'view']);
  }

  return {
    openView(
      type: CurrentView['type'],
      id: Id,
      position: CurrentView['position'] = 'standalone',
      data?: ViewData,
    ): void {
      const open = () =>
        batch(() => {
          show({ type, id, position, data }, []);
          if (position === 'standalone') return;
          setItem('lastOpenedChatType', type);
          setItem('lastOpenedChatId', id);
        });
      const { currentView } = now();
      const isOther = currentView?.type !== type || !sameId(currentView.id, id);
      unlessKept(open, { force: !isOther });
    },

    closeView(options?: CloseOptions): void {
      unlessKept(() => {
        const { viewStack } = now();
        show(viewStack.at(-1), viewStack.slice(0, -1));
      }, options);
    },

    /** Says whether the views were closed. */
    closeAllViews(options?: CloseOptions): boolean {
      return unlessKept(() => show(undefined, []), options);
    },

    /** Goes back to the last view that stands alone, without asking the guard. */
    closeAttachedView(): void {
      const { currentView, viewStack } = now();
      if (currentView?.position !== 'attached') return;
      const at = viewStack.findLastIndex((view) => view.position !== 'attached');
      show(viewStack[at], viewStack.slice(0, Math.max(at, 0)));
    },

    /** There is one guard at a time in each place. It is asked before another view takes the open one's place, too. */
    registerCloseGuard(next?: CloseGuard, place: GuardPlace = 'view'): void {
      guards[place] = next;
    },
  };
}
