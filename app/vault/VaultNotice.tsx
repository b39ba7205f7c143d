import type { LucideIcon } from 'lucide-react';
import { type ReactNode, useTransition } from 'react';
import { Spinner } from '#ui/loading/Spinner.tsx';

interface VaultNoticeProps {
  readonly icon: LucideIcon;
  readonly title: string;
  readonly children: ReactNode;
  readonly button?: string;
  /** The button is busy until what this gives has settled. */
  readonly onPress?: () => void | Promise<void>;
}

/** Why the page shows no logins, and the way on. */
export function VaultNotice({ icon: Icon, title, children, button, onPress }: VaultNoticeProps) {
  const [isBusy, startWork] = useTransition();
  const press = () => {
    if (isBusy) return;
    const work = onPress?.();
    if (work instanceof Promise) startWork(() => work);
  };
  return (
    <section className="tlm-card tlm-empty mx-auto mt-12 max-w-140 py-12 text-balance md:mt-18">
      <Icon className="tlm-i" />
      <h2 className="font-medium text-ink">{title}</h2>
      {children}
      {button && (
        <button type="button" className="tlm-btn btn-primary" aria-busy={isBusy} onClick={press}>
          {isBusy && <Spinner />}
          {button}
        </button>
      )}
    </section>
  );
}
