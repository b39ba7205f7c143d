/*
 * Listens for the two kinds of push, chat messages and timers, and lets both wait in one queue, so
 * they reach the store in the order they came. At its turn a push is read, checked and applied; a
 * chat message may then also lead to a notice.
 */
import type { Socket } from 'socket.io-client';
import { readFrom } from '../api/readAnswer.ts';
import { timer } from '../records/timer.ts';
import type { AppStore } from '../store/createAppStore.ts';
import { takePushedTimer } from '../store/deletedTimers.ts';
import { createFrameQueue } from './createFrameQueue.ts';
import { chatEvent, type ChatMessagePush, type TimerPush } from './events.ts';
import { personOf, type Person } from './person.ts';
import { isBeingRead } from './readRooms.ts';
import { routeEvent } from './routeEvent.ts';
import { showNotice } from './showNotice.ts';

/** Brings what the server pushes into the state. Returns the end of it. */
export function receiveEvents(socket: Socket, store: AppStore): () => void {
  const queue = createFrameQueue(store.batch);

  /** Queues a change, which is dropped when the person it came to has signed out before its turn. */
  function queueFor(change: (me: Person) => void): void {
    // The person is noted when the push arrives, not at its turn; with nobody signed in it is
    // dropped at once.
    const me = personOf(store.now().userData);
    if (!me) return;
    queue.add(() => {
      if (store.now().userData?.user_id === me.userId) change(me);
    });
  }
  function receiveMessage(push: ChatMessagePush): void {
    queueFor((me) => {
      // Reading happens within the queued change, so a push without content fails in its own turn
      // and not in the socket's listener.
      const event = readFrom('chat-message', chatEvent, push.data);
      const notice = event && routeEvent(store, event, me);
      // The state is changed in any case; reading the room spares the person just the notice.
      if (notice && !isBeingRead(event)) showNotice(store, notice);
    });
  }
  function receiveTimer(push: TimerPush): void {
    queueFor(() => {
      const pushed = readFrom('timer-update', timer, push.timer);
      if (pushed) takePushedTimer(store, pushed);
    });
  }

  socket.on('chat-message', receiveMessage);
  socket.on('timer-update', receiveTimer);
  // A page that becomes hidden gets no more frames, so what waits is run now.
  document.addEventListener('visibilitychange', queue.run);
  return () => {
    socket.off('chat-message', receiveMessage);
    socket.off('timer-update', receiveTimer);
    document.removeEventListener('visibilitychange', queue.run);
    // Runs what still waits, after the listeners are gone so that nothing new can join it. The
    // check of the person still holds for these changes.
    queue.run();
  };
}
