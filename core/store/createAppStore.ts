import { createContents, type ValueOf } from './createContents.ts';
import { listActions } from './listActions.ts';
import { sessionActions } from './sessionActions.ts';
import { START_STATE, type AppState } from './state.ts';
import { viewActions } from './viewActions.ts';

export type AppStore = ReturnType<typeof createAppStore>;

/** What `useAppContext` gives a component. */
export type AppContext = AppStore['actions'] & {
  /** Read its keys one by one while drawing: the component is drawn again when one that it read has changed. */
  readonly state: AppState;
  /** The value as last drawn, without changes that are still pending. */
  readonly getItem: <Key extends string>(key: Key) => ValueOf<Key>;
};

/** The one state of the application. `start` overrides its first values. */
export function createAppStore(start: Partial<AppState> = {}) {
  const contents = createContents({ ...START_STATE, ...start });
  const { now, setItem, setItemFn, batch } = contents;
  const { addItem, ...lists } = listActions(contents);
  let rendered = now();

  const actions = {
    setItem,
    setItemFn,
    batch,
    ...lists,
    ...viewActions(contents),
    ...sessionActions(contents),
    /** The value with every change that was asked for before the call. */
    getCurrentContext: async <Key extends string>(key: Key) => now()[key as keyof AppState] as ValueOf<Key>,
  };

  return {
    ...contents,
    ...actions,
    addItem,
    actions,
    /** The state as React last drew it. */
    rendered: () => rendered,
    markRendered: () => void (rendered = now()),
  };
}
