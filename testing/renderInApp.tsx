import { render, renderHook } from '@testing-library/react';
import userEvent from '@testing-library/user-event';
import type { ReactNode } from 'react';
import {
  UNSAFE_createBrowserHistory as createBrowserHistory,
  unstable_HistoryRouter as HistoryRouter,
} from 'react-router';
import { vi } from 'vitest';
import { holdSteps } from '#app/pageHistory.ts';
import { type AppStore, createAppStore } from '#core/store/createAppStore.ts';
import type { AppState } from '#core/store/state.ts';
import { StoreProvider } from '#core/store/StoreProvider.tsx';
import { VaultContext } from '#core/vault/useVault.ts';
import { NO_VAULT } from '#core/vault/vaultOnDemand.ts';
import { ToastArea } from '#ui/toasts/ToastArea.tsx';
import { serveTimersOf } from './newestTimer.ts';
import { sampleUserData } from './samples/person.ts';

interface Surroundings {
  /** What the state holds besides the session of an owner. */
  readonly state?: Partial<AppState>;
  /** In place of a new store. */
  readonly store?: AppStore;
  /** The address that the application stands at. */
  readonly path?: string;
}

/** Draws a component as it stands in the application: with its state, addresses and toasts. */
export function renderInApp(children: ReactNode, surroundings?: Surroundings) {
  const { wrapper, ...app } = createApp(surroundings);
  return { ...render(children, { wrapper }), ...app };
}

/** The same for a hook without a component. */
export function renderHookInApp<Result, Props>(hook: (props: Props) => Result, surroundings?: Surroundings) {
  const { wrapper, ...app } = createApp(surroundings);
  return { ...renderHook(hook, { wrapper }), ...app };
}

function createApp({ state, path = '/', store: given }: Surroundings = {}) {
  const store = given ?? createAppStore({ userData: sampleUserData(), ...state });
  serveTimersOf(store);
  window.history.replaceState(null, '', path);
  const history = holdSteps(createBrowserHistory({ v5Compat: true }));
  return {
    store,
    user: userEvent.setup({ advanceTimers: (ms) => void (vi.isFakeTimers() && vi.advanceTimersByTime(ms)) }),
    wrapper: ({ children }: { readonly children: ReactNode }) => (
      <HistoryRouter history={history}>
        <StoreProvider store={store}>
          <VaultContext value={NO_VAULT}>{children}</VaultContext>
          <ToastArea />
        </StoreProvider>
      </HistoryRouter>
    ),
  };
}

/** Path and query of the page that the application shows. */
export const address = () => location.pathname + location.search;
