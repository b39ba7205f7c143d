import { now } from '#core/lib/time.ts';
import { isElsewhere } from '#core/lib/zones.ts';
import { useSelect } from '#core/store/useAppContext.ts';

/** Says whose days a period has, for viewers in another zone: near midnight, their clocks name another day. */
export function ReportingZone() {
  const zone = useSelect('companySettings', ({ timezone }) => timezone);
  if (!isElsewhere(zone, now())) return null;
  return <p className="tlm-hint w-full">Days are those of {zone}, times those of your clock.</p>;
}
