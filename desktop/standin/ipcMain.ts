import { EventEmitter } from 'node:events';
import type { Runtime, Sender } from '../host/platform.ts';
import type { FromPage, ToPage } from './messages.ts';

type Answer = Parameters<Runtime['ipcMain']['handle']>[1];

const answers = new Map<string, Answer>();
const listeners = new EventEmitter();

export const ipcMain: Runtime['ipcMain'] = {
  handle: (channel, answer) => void answers.set(channel, answer),
  on: (channel, listener) => listeners.on(channel, listener),
};

export function receive(sender: Sender, { channel, values }: Extract<FromPage, { kind: 'send' }>): void {
  listeners.emit(channel, sender, ...values.map(({ value }) => value));
}

export async function answer(
  sender: Sender,
  { id, channel, values }: Extract<FromPage, { kind: 'invoke' }>,
): Promise<ToPage> {
  try {
    const give = answers.get(channel);
    if (!give) throw new Error(`No handler registered for '${channel}'`);
    return { kind: 'answer', id, result: await give(sender, ...values.map(({ value }) => value)) };
  } catch (error) {
    return { kind: 'answer', id, error: `Error invoking remote method '${channel}': ${String(error)}` };
  }
}
