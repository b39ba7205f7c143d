/** "HH:MM", or "HH:MM:SS". Imported corrections are negative: "-01:30". */
export function timeToString(seconds: number, withSeconds = false): string {
  const whole = Math.trunc(Math.abs(seconds)) || 0;
  const parts = [whole / 3600, (whole % 3600) / 60, ...(withSeconds ? [whole % 60] : [])];
  const text = parts.map((part) => String(Math.trunc(part)).padStart(2, '0')).join(':');
  return seconds < 0 && /[1-9]/.test(text) ? `-${text}` : text;
}

/** Hours with two decimals, cut off and never rounded, without the seconds. */
export function timeToDecimal(seconds: number): number {
  const minutes = Math.trunc(seconds / 60) || 0;
  return Math.trunc((minutes * 10) / 6) / 100;
}

/** Hours to the nearest hundredth. A half goes up, whatever binary fractions make of it. */
export function timeToHours(seconds: number): number {
  return Math.round(seconds / 36) / 100;
}
