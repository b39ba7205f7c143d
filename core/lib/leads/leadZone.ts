import { isKnownZone } from '../zones.ts';
import { zoneFromPhone } from './zoneFromPhone.ts';

interface Somewhere {
  readonly timezone: string | null;
  readonly phone: string | null;
}

export interface LeadZone {
  readonly zone: string;
  /** By the area code. */
  readonly isGuessed: boolean;
}

/** By which clocks a lead lives; none where nobody can tell. */
export function leadZone({ timezone, phone }: Somewhere): LeadZone | undefined {
  const zone = timezone || zoneFromPhone(phone);
  return zone && isKnownZone(zone) ? { zone, isGuessed: !timezone } : undefined;
}
