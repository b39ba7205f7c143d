import type { MoneyKind } from '../records/amount.ts';
import type { UsagePart, UsageSummary } from './contractUsageSummary.ts';

export type VisibleUsage = Omit<UsageSummary, 'name' | 'parts'> & { readonly label: string };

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
    label: text ? `${name} · ${text}` : name,
  };
}
