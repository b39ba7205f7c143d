import type { MoneyKind } from '../records/amount.ts';
import type { UsagePart, UsageSummary } from './contractUsageSummary.ts';

export interface VisibleUsage extends Omit<UsageSummary, 'name' | 'parts'> {
  /** The figures alone; empty when the audience may see none. */
  readonly text: string;
  /** After the contract's name. */
  readonly label: string;
}

/** What the bar's colour says, whatever its class. */
export function shadeOf({ color }: Pick<VisibleUsage, 'color'>): 'red' | 'yellow' | 'green' | 'blue' {
  if (/danger|red/.test(color)) return 'red';
  if (/warning|yellow/.test(color)) return 'yellow';
  return color.includes('primary') ? 'blue' : 'green';
}

/** A contract's usage for an audience that must not see all of it. */
export function visibleUsage(summary: UsageSummary, hides: (kind: MoneyKind) => boolean): VisibleUsage {
  const { name, parts, color, ...meter } = summary;
  const isHidden = ({ kind }: UsagePart) => kind !== undefined && hides(kind);
  const text = parts
    .filter((part) => !isHidden(part))
    .map((part) => part.text)
    .join(' • ');
  return {
    ...meter,
    // The bar's colour would tell whether there is a loss.
    color: parts.some((part) => part.kind === 'profit' && isHidden(part)) ? 'bg-primary' : color,
    text,
    label: text ? `${name} · ${text}` : name,
  };
}
