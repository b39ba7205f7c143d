import type { MoneyKind } from '#core/records/amount.ts';
import type { ContractProgress } from '#core/services/timerLists.ts';

/** A contract's progress without the money that an audience must not see. The server writes it as one text. */
export function visibleProgress(progress: ContractProgress, hides: (kind: MoneyKind) => boolean): ContractProgress {
  const parts = progress.label.split(/ [•·] /);
  const shown = parts.filter((part) => {
    const kind = kindOf(part);
    return !kind || !hides(kind);
  });
  if (shown.length === parts.length) return progress;
  const tellsProfit = parts.some((part) => kindOf(part) === 'profit');
  return {
    ...progress,
    color: tellsProfit && hides('profit') ? '' : progress.color,
    label: shown.join(' • '),
  };
}

function kindOf(part: string): MoneyKind | undefined {
  if (/profit|margin/i.test(part)) return 'profit';
  return part.includes('$') ? 'clientRate' : undefined;
}
