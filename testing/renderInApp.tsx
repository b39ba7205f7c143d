import { render, renderHook } from '@testing-library/react';
import userEvent from '@testing-library/user-event';
import { createContext, useContext, type ReactNode } from 'react';
import { createMemoryRouter, RouterProvider, useRouteError } from 'react-router';
import { vi } from 'vitest';
import { type Places, PlacesContext, usePlaces } from '#core/navigation/usePlaces.ts';
import { type AppStore, createAppStore } from '#core/store/createAppStore.ts';
import type { AppState } from '#core/store/state.ts';
import { StoreProvider } from '#core/store/StoreProvider.tsx';
import { ToastArea } from '#ui/toasts/ToastArea.tsx';
import { sampleUserData } from './samples/person.ts';

interface Surroundings {
  /** What the state holds besides the session of an owner. */
  readonly state?: Partial<AppState>;
  /** In place of a new store. */
  readonly store?: AppStore;
  /** The address that the application stands at. */
  readonly path?: string;
  /** What this build has; all else that it is asked for counts as there. */
  readonly places?: Partial<Places>;
}

/** Draws a component as it stands in the application: with its state, addresses, places and toasts. */
export function renderInApp(children: ReactNode, surroundings?: Surroundings) {
  const { wrapper, ...app } = createApp(surroundings);
  return { ...render(children, { wrapper }), ...app };
}

/** The same for a hook without a component. */
export function renderHookInApp<Result, Props>(hook: (props: Props) => Result, surroundings?: Surroundings) {
  const { wrapper, ...app } = createApp(surroundings);
  return { ...renderHook(hook, { wrapper }), ...app };
}

const Children = createContext<ReactNode>(undefined);

function createApp({ state, path = '/', places, store: given }: Surroundings = {}) {
  const store = given ?? createAppStore({ userData: sampleUserData(), ...state });
  const page = { path: '*', Component: Page, ErrorBoundary: Rethrow };
  const router = createMemoryRouter([page], { initialEntries: [path] });
  function Page() {
    const everywhere = usePlaces();
    return (
      <StoreProvider store={store}>
        <PlacesContext value={{ ...everywhere, ...places }}>
          {useContext(Children)}
          <ToastArea />
        </PlacesContext>
      </StoreProvider>
    );
  }
  return {
    store,
    user: userEvent.setup({ advanceTimers: (ms) => void (vi.isFakeTimers() && vi.advanceTimersByTime(ms)) }),
    /** Path and query of where the application stands now. */
    address: () => router.state.location.pathname + router.state.location.search,
    wrapper: ({ children }: { readonly children: ReactNode }) => (
      <Children value={children}>
        <RouterProvider router={router} />
      </Children>
    ),
  };
}

/** Else the router would draw the failure of a test's component in its place. */
function Rethrow(): never {
  throw useRouteError();
}
