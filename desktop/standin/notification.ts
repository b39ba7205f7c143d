import { EventEmitter } from 'node:events';
import { productName } from './program.ts';
import { openSessionBus } from './sessionBus.ts';

const SERVICE = 'org.freedesktop.Notifications';
const PATH = '/org/freedesktop/Notifications';

const bus = openSessionBus();
const shown = new Map<number, Notification>();

bus?.subscribe({ path: PATH, interface: SERVICE, member: 'ActionInvoked' }, (id: number) =>
  shown.get(id)?.emit('click'),
);
bus?.subscribe({ path: PATH, interface: SERVICE, member: 'NotificationClosed' }, (id: number) => shown.delete(id));

/** A notification of the desktop. Where nothing shows any, it is left out, as in Electron. */
export class Notification extends EventEmitter {
  readonly #text: { readonly title: string; readonly body: string };

  constructor(text: { title: string; body: string }) {
    super();
    this.#text = text;
  }

  show(): void {
    const { title, body } = this.#text;
    const noPicture = '';
    const asLongAsUsual = -1;
    bus
      ?.call({
        destination: SERVICE,
        path: PATH,
        interface: SERVICE,
        member: 'Notify',
        signature: 'susssasa{sv}i',
        body: [productName, 0, noPicture, title, body, ['default', 'Open'], [], asLongAsUsual],
      })
      .then(([id]) => shown.set(id as number, this))
      .catch(() => {});
  }

  close(): void {
    const close = { destination: SERVICE, path: PATH, interface: SERVICE, member: 'CloseNotification', signature: 'u' };
    for (const [id, notification] of shown) {
      if (notification === this) bus?.call({ ...close, body: [id] }).catch(() => {});
    }
  }
}
