import type { Host } from '../host.ts';

/** Shows how many messages are unread, where each system shows it. */
export function startBadge(_host: Host): void {}
