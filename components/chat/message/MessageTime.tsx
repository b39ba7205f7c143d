import { clockIn, readInstant } from '#core/lib/time.ts';
import { isElsewhere } from '#core/lib/zones.ts';
import type { ChatMessage } from '#core/records/chat.ts';
import { HoverTooltip } from '#ui/overlay/HoverTooltip.tsx';

/** When a message was written, and what the clocks showed where its sender was. */
export function MessageTime({
  created_at,
  created_timezone: zone,
}: Pick<ChatMessage, 'created_at' | 'created_timezone'>) {
  const instant = readInstant(created_at);
  if (!instant) return null;
  const time = <time dateTime={instant.toISOString()}>{instant.format('h:mm A')}</time>;
  if (!isElsewhere(zone, instant)) return time;
  return <HoverTooltip text={`Their time ${clockIn(zone, instant).format('h:mm A')} (${zone})`}>{time}</HoverTooltip>;
}
