import { spawn } from 'node:child_process';
import { EventEmitter } from 'node:events';
import type { Readable, Writable } from 'node:stream';
import type { CDPSession } from 'playwright-core';

/** The developer tools of the browser as a whole, or of one of its pages. */
export type DevTools = Pick<CDPSession, 'on' | 'once' | 'send'>;

export interface Chromium {
  readonly devTools: DevTools;
  /** Those of a page, by the session that was opened with it. */
  devToolsOf(session: string): DevTools;
  readonly ended: Promise<void>;
}

type Message =
  | { readonly method: string; readonly params: unknown; readonly sessionId?: string }
  | { readonly id: number; readonly result: unknown; readonly error?: { readonly message: string } };

/** Starts Chromium and speaks with it over a pipe: no port is open, and the browser ends with this process. */
export function startChromium(program: string, flags: readonly string[]): Chromium {
  const browser = spawn(program, ['--remote-debugging-pipe', ...flags], {
    stdio: ['ignore', 'ignore', 'ignore', 'pipe', 'pipe'],
  });
  const toBrowser = browser.stdio[3] as Writable;
  const fromBrowser = browser.stdio[4] as Readable;
  const asked = new Map<number, { done: (result: unknown) => void; failed: (error: Error) => void }>();
  const sessions = new Map<string | undefined, EventEmitter>();
  let lastId = 0;
  let hasEnded = false;

  const ended = new Promise<void>((done) => browser.once('close', () => done())).then(() => {
    hasEnded = true;
    for (const { failed } of asked.values()) failed(new Error('The browser has ended'));
  });

  function take(message: Message): void {
    if ('method' in message) {
      sessions.get(message.sessionId)?.emit(message.method, message.params);
      return;
    }
    const { id, result, error } = message;
    if (error) asked.get(id)?.failed(new Error(error.message));
    else asked.get(id)?.done(result);
    asked.delete(id);
  }

  /** Messages end with a zero byte. */
  let rest = '';
  fromBrowser.setEncoding('utf8').on('data', (chunk: string) => {
    const messages = (rest + chunk).split('\0');
    rest = messages.pop()!;
    for (const message of messages) take(JSON.parse(message) as Message);
  });
  toBrowser.on('error', () => {}); // it has just ended, which is told below

  function devToolsOf(sessionId?: string): DevTools {
    const session = new EventEmitter();
    sessions.set(sessionId, session);
    const send = (method: string, params: object = {}) =>
      new Promise<unknown>((done, failed) => {
        if (hasEnded) return failed(new Error('The browser has ended'));
        asked.set(++lastId, { done, failed });
        toBrowser.write(`${JSON.stringify({ id: lastId, method, params, sessionId })}\0`);
      });
    return Object.assign(session, { send }) as unknown as DevTools; // the library's types name what each method answers
  }

  return { devTools: devToolsOf(), devToolsOf, ended };
}

/** For commands that fail only when their page has just gone. */
export function quietly(sent: Promise<unknown>): void {
  sent.catch(() => {});
}
