import type { ShownMessage } from '#components/chat/chatRoom.ts';
import { present } from '#core/lib/clock.ts';
import { sampleMessage } from '#testing/samples/chatPanel.ts';

const MINUTE = 60_000;

/** Minutes ago, the sender, the text and what else there is to it. */
type Line = readonly [ago: number, sender: number, text: string, more?: Partial<ShownMessage>];

/** What people said, as messages. Their ids begin with the name, which tells one chat from another. */
export const talk = (name: string, lines: readonly Line[]): readonly ShownMessage[] =>
  lines.map(([ago, company_user_id, message, more], at) => {
    const timestamp = present() - ago * MINUTE;
    const created_at = new Date(timestamp).toISOString();
    return sampleMessage({ id: `${name}${at}`, company_user_id, message, created_at, timestamp, ...more });
  });
