const FALLBACK_TIME_ZONES: readonly string[] = [
  'America/Los_Angeles',
  'America/Denver',
  'America/Chicago',
  'America/New_York',
  'America/Sao_Paulo',
  'UTC',
  'Europe/London',
  'Europe/Paris',
  'Europe/Berlin',
  'Asia/Dubai',
  'Asia/Kolkata',
  'Asia/Singapore',
  'Asia/Tokyo',
  'Australia/Sydney',
];

/** The time zones that can be chosen: all that this browser knows, and the one that is chosen now. */
export function listTimeZones(chosen?: string | null): readonly string[] {
  return [...new Set([...knownZones(), 'UTC', ...(chosen ? [chosen] : [])])];
}

function knownZones(): readonly string[] {
  try {
    const zones = Intl.supportedValuesOf('timeZone');
    return zones.length > 0 ? zones : FALLBACK_TIME_ZONES;
  } catch {
    return FALLBACK_TIME_ZONES;
  }
}
