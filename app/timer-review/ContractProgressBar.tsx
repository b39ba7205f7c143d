import { Confidential } from '#components/presentation/Confidential.tsx';
import { usePresentationMode } from '#components/presentation/usePresentationMode.ts';
import type { ContractProgress } from '#core/services/timerLists.ts';
import { visibleProgress } from './visibleProgress.ts';

const TONES: Readonly<Record<string, { readonly text: string; readonly fill: string }>> = {
  danger: { text: 'text-danger-ink', fill: 'bg-red-500' },
  warning: { text: 'text-warning-ink', fill: 'bg-yellow-500' },
};
const CALM = { text: 'text-ink-3', fill: 'bg-emerald-500' };

/** How much of a contract's budget is used. */
export function ContractProgressBar({ progress }: { readonly progress: ContractProgress }) {
  const { color, label, pct } = visibleProgress(progress, usePresentationMode().hides);
  const { text, fill } = TONES[color] ?? CALM;
  return (
    <span title={label} className="block max-w-100 min-w-50">
      <span className={`block truncate text-11 font-normal ${text}`}>
        <Confidential isHidden={label !== progress.label} mask={label}>
          {progress.label}
        </Confidential>{' '}
        ({pct}%)
      </span>
      <span className="tlm-meter mt-0.5 block h-1">
        <i className={fill} style={{ width: `${Math.min(Math.max(pct, 0), 100)}%` }} />
      </span>
    </span>
  );
}
