const FILLS = { none: '', red: 'bg-red-500', yellow: 'bg-yellow-500', green: 'bg-emerald-500' } as const;

export type UsageTone = keyof typeof FILLS;

export interface UsageMeter {
  readonly tone: UsageTone;
  /** Colour of the filled part. */
  readonly fillClass: (typeof FILLS)[UsageTone];
  /** 0 to 100. */
  readonly pct: number;
  readonly over: boolean;
}

/** How full a budget is: red from about 90 %, yellow from about 60 %. */
export function contractUsageTone(used: number, limit: number): UsageMeter {
  if (!(limit > 0)) return { tone: 'none', fillClass: FILLS.none, pct: 0, over: false };
  const ratio = used / limit;
  const free = Math.max(0, 1 - ratio);
  const over = used > limit;
  const tone = over || free < 0.1 ? 'red' : free < 0.4 ? 'yellow' : 'green';
  return { tone, fillClass: FILLS[tone], pct: Math.min(ratio * 100, 100), over };
}
