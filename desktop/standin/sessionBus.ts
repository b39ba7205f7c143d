import * as dbus from '@homebridge/dbus-native';
import type { EventEmitter } from 'node:events';

/** Signatures by name, in the letters of D-Bus: "s" is a text, "u" a whole number, "a{sv}" a record. */
export interface Description {
  readonly name: string;
  readonly methods?: Readonly<Record<string, readonly [takes: string, gives: string]>>;
  readonly signals?: Readonly<Record<string, readonly [signature: string]>>;
  readonly properties?: Readonly<Record<string, string>>;
}

export interface Call {
  readonly destination: string;
  readonly path: string;
  readonly interface: string;
  readonly member: string;
  readonly signature?: string;
  readonly body?: readonly unknown[];
}

/** What we use of the library, whose own types leave most of it out. */
interface Connection {
  readonly connection: { on(event: 'error', listener: () => void): unknown; end(): unknown };
  readonly signals: EventEmitter;
  mangle(path: string, name: string, member: string): string;
  addMatch(rule: string, done: () => void): void;
  requestName(name: string, flags: number, done: () => void): void;
  exportInterface(object: object, path: string, description: Description): void;
  invoke(call: Call, done: (error: { name: string; message: string } | null, ...results: unknown[]) => void): void;
}

export interface SessionBus {
  /** Answers calls at a path. Events of an EventEmitter that the description lists go out as signals. */
  offer(object: object, path: string, description: Description): void;
  own(name: string): Promise<void>;
  call(call: Call): Promise<readonly unknown[]>;
  subscribe(signal: Omit<Call, 'destination' | 'signature' | 'body'>, listener: (...values: never[]) => void): void;
  close(): void;
}

/** Joins the programs of this desktop session. Nothing happens where there is none. */
export function openSessionBus(): SessionBus | undefined {
  if (!process.env.DBUS_SESSION_BUS_ADDRESS) return undefined;
  const bus = (dbus as unknown as { sessionBus(): Connection }).sessionBus();
  bus.connection.on('error', () => {}); // the session has ended
  return {
    offer: (object, path, description) => bus.exportInterface(object, path, description),
    own: (name) => new Promise((done) => bus.requestName(name, 0, done)),
    call: (call) =>
      new Promise((done, failed) =>
        bus.invoke(call, (error, ...results) =>
          error ? failed(new Error(`${error.name}: ${error.message}`)) : done(results),
        ),
      ),
    subscribe({ path, interface: name, member }, listener) {
      bus.signals.on(bus.mangle(path, name, member), (values: never[]) =>
        // After the answer that came with it, such as the number of the notification that was clicked.
        setImmediate(() => listener(...values)),
      );
      bus.addMatch(`type='signal',path='${path}',interface='${name}',member='${member}'`, () => {});
    },
    close: () => void bus.connection.end(),
  };
}
