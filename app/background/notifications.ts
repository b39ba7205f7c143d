import type { Host } from './host.ts';

/** Shows the notifications that the page asks for. */
export function startNotifications(_host: Host): void {}
