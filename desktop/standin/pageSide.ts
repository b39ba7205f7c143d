import type { FromPage, ToPage, Values } from './messages.ts';

/** What a bridge script finds in the module "electron". */
interface ElectronOfPages {
  readonly contextBridge: { exposeInMainWorld(name: string, api: object): void };
  readonly ipcRenderer: {
    send(channel: string, ...args: unknown[]): void;
    invoke(channel: string, ...args: unknown[]): Promise<unknown>;
    on(channel: string, listener: Listener): void;
    removeListener(channel: string, listener: Listener): void;
  };
}
type Listener = (event: object, ...args: unknown[]) => void;

/** The code that a page runs before its own, with the bridge script if it gets one. */
export function pageScript(bridgeScript: string | undefined): string {
  return `(${pageSide})(${bridgeScript === undefined ? 'undefined' : `(require) => {\n${bridgeScript}\n}`})`;
}

/** It is sent as text, so it can use nothing from outside its braces. */
function pageSide(runBridgeScript: ((require: () => ElectronOfPages) => void) | undefined): void {
  const page = globalThis as {
    __sendToProgram?: (message: string) => void;
    [receive: symbol]: (message: ToPage) => void;
  };
  const post = page.__sendToProgram;
  delete page.__sendToProgram; // the page's own scripts come later
  if (!post || window !== window.top) return;
  const send = (message: FromPage) => post(JSON.stringify(message));

  const tellPlace = () =>
    send({ kind: 'place', bounds: { x: screenX, y: screenY, width: outerWidth, height: outerHeight } });
  addEventListener('resize', tellPlace);
  addEventListener('pagehide', tellPlace);
  document.addEventListener('visibilitychange', tellPlace);

  navigation.addEventListener('navigate', (event) => {
    const { url } = event.destination;
    if (event.downloadRequest !== null || /^(https?|blob|data|about|javascript):/.test(url)) return;
    event.preventDefault();
    send({ kind: 'leave', url });
  });

  for (const type of ['pointerdown', 'keydown']) {
    addEventListener(type, ({ isTrusted }) => isTrusted && send({ kind: 'press' }), true);
  }

  addEventListener('contextmenu', (event) => {
    if (event.defaultPrevented) return;
    event.preventDefault();
    const target = event.target as HTMLElement;
    const selectionText = String(getSelection());
    const isEditable = target.isContentEditable || target.matches('textarea, input');
    const isSelected = selectionText !== '';
    const editFlags = {
      canCut: isEditable && isSelected,
      canCopy: isSelected,
      canPaste: isEditable,
      canSelectAll: true,
    };
    const linkURL = target.closest('a')?.href ?? '';
    const at = { x: event.clientX, y: event.clientY };
    send({ kind: 'context-menu', under: { linkURL, selectionText, isEditable, editFlags }, at });
  });

  if (!runBridgeScript) return;
  const waiting = new Map<number, { done: (result: unknown) => void; failed: (error: Error) => void }>();
  const listeners = new Map<string, Listener[]>();
  let lastId = 0;
  const wrap = (args: readonly unknown[]): Values => args.map((value) => ({ value }));

  page[Symbol.for('hearProgram')] = (message) => {
    if (message.kind === 'send') {
      const args = message.values.map(({ value }) => value);
      for (const listener of listeners.get(message.channel) ?? []) listener({}, ...args);
      return;
    }
    const { id, result, error } = message;
    if (error === undefined) waiting.get(id)?.done(result);
    else waiting.get(id)?.failed(new Error(error));
    waiting.delete(id);
  };

  const ipcRenderer: ElectronOfPages['ipcRenderer'] = {
    send: (channel, ...args) => send({ kind: 'send', channel, values: wrap(args) }),
    invoke: (channel, ...args) =>
      new Promise((done, failed) => {
        waiting.set(++lastId, { done, failed });
        send({ kind: 'invoke', id: lastId, channel, values: wrap(args) });
      }),
    on: (channel, listener) => void listeners.set(channel, [...(listeners.get(channel) ?? []), listener]),
    removeListener: (channel, listener) => {
      const left = (listeners.get(channel) ?? []).filter((other) => other !== listener);
      listeners.set(channel, left);
    },
  };
  const contextBridge: ElectronOfPages['contextBridge'] = {
    exposeInMainWorld: (name, api) => void Object.defineProperty(globalThis, name, { value: Object.freeze(api) }),
  };
  runBridgeScript(() => ({ contextBridge, ipcRenderer }));
}
