import { renewSession } from '#core/api/sendSigned.ts';
import { desktopBridge, sendToDesktop } from '#core/desktop/desktopBridge.ts';
import { getToken, readSession } from '#core/session/session.ts';
import type { AppStore } from '#core/store/createAppStore.ts';

/** Keeps the desktop program told of who is signed in: its coding agents work for that person. Returns the end of it. */
export function syncSession(store: AppStore): () => void {
  function sendSession(): void {
    const userId = readSession()?.user_id;
    const token = getToken();
    sendToDesktop('update-session', userId && token ? { userId, token } : null);
  }

  sendSession();
  const stopListening = store.listen((key) => key === 'userData' && sendSession());
  const stopRenewing = desktopBridge()?.on?.(
    'renew-session',
    (expired) => void renewSession(expired).then(sendSession),
  );
  return () => {
    stopListening();
    stopRenewing?.();
  };
}
