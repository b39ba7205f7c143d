import { useEffect, useLayoutEffect, useState, type ReactNode } from 'react';
import { followOtherWindows } from '../projects/forgetProject.ts';
import { followDesktop } from '../realtime/followDesktop.ts';
import { followUserRoom } from '../realtime/followUserRoom.ts';
import { loadReceiver } from '../realtime/loadReceiver.ts';
import { useSocket } from '../realtime/useSocket.ts';
import { createAppStore, type AppStore } from './createAppStore.ts';
import { fillAtStart } from './firstContents.ts';
import { followSession, storedState } from './followSession.ts';
import { StoreProvider } from './StoreProvider.tsx';
import { useSelect } from './useAppContext.ts';

/** Holds the application's state for the life of the page, and all that flows into it. */
export function AppProvider({ children }: { readonly children?: ReactNode }) {
  const [store] = useState(() => fillAtStart(createAppStore(storedState())));

  // Before the first paint, so that a dark page never flashes white.
  useLayoutEffect(() => followSession(store), [store]);

  return (
    <StoreProvider store={store}>
      <LiveUpdates store={store} />
      {children}
    </StoreProvider>
  );
}

function LiveUpdates({ store }: { readonly store: AppStore }) {
  const socket = useSocket();
  const userId = useSelect('userData', (session) => session?.user_id);

  useEffect(() => socket && followUserRoom(socket, userId, store), [socket, userId, store]);
  useEffect(() => {
    if (!socket) return;
    let stop: (() => void) | undefined;
    let isWanted = true;
    void loadReceiver().then(({ receiveEvents }) => {
      if (isWanted) stop = receiveEvents(socket, store);
    });
    return () => {
      isWanted = false;
      stop?.();
    };
  }, [socket, store]);
  useEffect(() => followDesktop(store), [store]);
  useEffect(() => followOtherWindows(store), [store]);
  return null;
}
