/*
 * Shows a badge with the lead's local time and city, coloured by the tone that callWindow gives,
 * with the label and the zone in its tooltip. It renders nothing until both the time and the call
 * window are known.
 */
import { callWindow, leadLocalTime } from '#core/crm/leadTime.ts';
import type { Lead } from '#core/records/lead.ts';
import { useOnClock } from '#ui/hooks/useOnClock.ts';
import { HoverTooltip } from '#ui/overlay/HoverTooltip.tsx';
import { CALL_TONE_BADGES } from '../../callToneBadges.ts';

/** What the lead's clocks show, and whether that is a good time to call. */
export function LocalTime({ lead }: { readonly lead: Lead }) {
  const time = useOnClock(() => leadLocalTime(lead)?.time);
  const called = callWindow(lead);
  if (!time || !called) return null;
  const { zone, isGuessed, tone, label } = called;
  // A guessed zone is admitted twice: here in words, and by the question mark in the badge.
  const where = isGuessed ? `Zone guessed from the area code: ${zone}. Set it on the lead to be sure.` : zone;
  return (
    <HoverTooltip text={`${label} · ${where}`} className={`tlm-badge ${CALL_TONE_BADGES[tone]}`}>
      {[time, lead.city].filter(Boolean).join(' · ')}
      {isGuessed && ' ?'}
      <span className="tlm-sr">, {label}</span>
    </HoverTooltip>
  );
}
